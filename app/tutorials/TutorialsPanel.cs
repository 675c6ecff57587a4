/*
 * Shows the tutorials as a scrolling list and opens the one that is clicked. OnCreate has to find
 * the provider and connect the list's events before SetState can fill the list and restore its
 * position. Later scrolling is written back into the same TutorialsState, so a return finds the
 * old place.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The list of all tutorials.</summary>
public sealed class TutorialsPanel : Panel, INavigationPanel
{
    private TutorialsState? _state;
    private IExperienceProvider? _experienceProvider;

    // From the template.
    public MenuBar Title { get; set; } = null!;
    public TutorialsList TutorialsList { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    /// <summary>Coming back, the rows show what has been read and done since.</summary>
    public void SetState(IPanelState state, Action ready)
    {
        if (state is TutorialsState tutorials && _experienceProvider?.Experience is { } experience)
        {
            // Set before the list is touched, so that a scroll event raised from here on goes to
            // the new state and not to the one being left.
            _state = tutorials;
            TutorialsList.Init(experience);
            TutorialsList.ScrollToPos(tutorials.ScrollPosition, animated: false, discrete: false);
        }

        // Called even when nothing was filled, so that the caller is not left waiting.
        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Without a provider no handler is connected, and SetState does no more than call ready.
        if ((_experienceProvider = ServiceInitializer.Instance<IExperienceProvider>()) == null)
            return;
        Title.Reset(Localization.Localize("EXPERIENCE_TUTORIALS_TITLE"));
        TutorialsList.ItemClicked += OnItemClicked;
        TutorialsList.ListScrolled += position => _state?.ScrollPosition = position;
    }

    private void OnItemClicked(string tag)
    {
        if (_experienceProvider is not { Experience: { } experience } provider || experience.Tutorial(tag) is not { } tutorial)
            return;
        tutorial.View();
        ServiceInitializer.Instance<NavigationManager>()?.Open(new InstructionsState(NavigationSource.Item, provider, tutorial, 0));
    }
}
