using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The state of a screen that has no moment of its own.</summary>
/// <typeparam name="T">The class of its panel.</typeparam>
public abstract class BasePanelState<T>(NavigationSource source) : IPanelState where T : INavigationPanel
{
    /// <summary>That of <see cref="Icon"/>, unless a card names that of its object or event.</summary>
    public Template? IconTemplate
    {
        get => field ??= Icon is { } name ? ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(name) : null;
        protected set;
    }

    public Type PanelType { get; } = typeof(T);
    public NavigationSource Source { get; set; } = source;
    public virtual bool IsModal => false;
    public virtual bool IsSilent => false;
    public virtual bool HasWayBack => true;

    /// <summary>Name of the interface's icon that stands for the screen on the way back.</summary>
    protected virtual string? Icon => null;
}
