using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What a panel with a sorted list comes back with.</summary>
public abstract class BaseItemListPanelState<T> : ViewPanelState<T> where T : INavigationPanel
{
    private readonly ScreenChoices _choices = ScreenChoices.Current;

    protected BaseItemListPanelState(NavigationSource source, float scrollPosition = 0) : base(source) => ScrollPosition = scrollPosition;
    protected BaseItemListPanelState(NavigationSource source, (SkyParams, bool) skyParams) : base(source, skyParams, true) { }

    public float ScrollPosition { get; set; }

    /// <summary>"0" type, "1" alphabet, "2" date, "3" magnitude. The next list of this kind begins with it.</summary>
    public string SortingTab
    {
        get => field ??= _choices.ListOrders.GetValueOrDefault(GetType(), "0");
        set => field = _choices.ListOrders[GetType()] = value;
    }
}
