/*
 * Carries what InstructionsPanel needs to show a tutorial: the tutorial, the provider that judges
 * its restrictions, and the scroll position, which the panel keeps up to date.
 */
namespace Ostrel.NoctovaPro;

/// <summary>One tutorial, open.</summary>
public sealed class InstructionsState(NavigationSource source, IExperienceProvider experienceProvider, Tutorial tutorial, float scrollPosition)
    : BasePanelState<InstructionsPanel>(source)
{
    public IExperienceProvider ExperienceProvider { get; set; } = experienceProvider;
    public Tutorial Tutorial { get; set; } = tutorial;
    public float ScrollPosition { get; set; } = scrollPosition;

    protected override string Icon => "help";
}
