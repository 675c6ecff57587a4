namespace Ostrel.NoctovaPro;

/// <summary>The state of a screen that has no moment of its own.</summary>
/// <typeparam name="T">The class of its panel.</typeparam>
public abstract class BasePanelState<T>(NavigationSource source) : IPanelState where T : INavigationPanel
{
    public Template? IconTemplate { get; protected set; }
    public Type PanelType { get; } = typeof(T);
    public NavigationSource Source { get; set; } = source;
}
