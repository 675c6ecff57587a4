/*
 * Shows the steps of the tutorial that its state names, below a message if this machine can't
 * follow them. SetState fills title and list from the state and returns to the stored position;
 * scrolling writes the position back, so the state remembers it.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The steps of one tutorial.</summary>
public sealed class InstructionsPanel : Panel, INavigationPanel
{
    private InstructionsState? _state;

    // From the template.
    public MenuBar Title { get; set; } = null!;
    public InstructionsList InstructionsList { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        if (state is InstructionsState instructions)
        {
            var (tutorial, provider) = (instructions.Tutorial, instructions.ExperienceProvider);
            _state = instructions;
            Title.Reset(Localization.Localize(tutorial.TutorialLocalizationTag, "experience"));
            InstructionsList.Init(tutorial, provider.IsTutorialRestricted(tutorial) ? provider.RestrictionMessage(tutorial.Restrictions) : "");
            // Only after Init, which replaces the rows and resets the content.
            InstructionsList.ScrollToPos(instructions.ScrollPosition, animated: false, discrete: false);
        }

        // Called for a state of another type too, so that the caller isn't left waiting.
        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Reads the field at each event, so the position goes to the state set last.
        InstructionsList.ListScrolled += position => _state?.ScrollPosition = position;
    }
}
