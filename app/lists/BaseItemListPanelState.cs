using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What a panel with a sorted list comes back with.</summary>
public abstract class BaseItemListPanelState<T> : ViewPanelState<T> where T : INavigationPanel
{
    protected BaseItemListPanelState(NavigationSource source, float scrollPosition = 0) : base(source) => ScrollPosition = scrollPosition;
    protected BaseItemListPanelState(NavigationSource source, (SkyParams, bool) skyParams) : base(source, skyParams, true) { }

    public float ScrollPosition { get; set; }
    public string SortingTab { get; set; } = "0";
}
