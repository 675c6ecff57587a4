namespace Ostrel.NoctovaPro;

/// <summary>The list of tutorials as the user left it.</summary>
public sealed class TutorialsState(NavigationSource source, float scrollPosition) : BasePanelState<TutorialsPanel>(source)
{
    public float ScrollPosition { get; set; } = scrollPosition;

    protected override string Icon => "lessons";
}
