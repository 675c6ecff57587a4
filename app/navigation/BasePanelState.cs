using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The state of a screen that has no moment of its own.</summary>
/// <typeparam name="T">The class of its panel.</typeparam>
public abstract class BasePanelState<T>(NavigationSource source) : IPanelState where T : INavigationPanel
{
    /// <summary>The panel's own, unless a card names that of its object or event.</summary>
    public Template? IconTemplate { get; protected set; } = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate<T>();
    public Type PanelType { get; } = typeof(T);
    public NavigationSource Source { get; set; } = source;
}
