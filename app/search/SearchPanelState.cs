using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The search as the user left it: its text, its order, its place in the list.</summary>
public sealed class SearchPanelState : ViewPanelState<SearchPanel>
{
    public SearchPanelState(NavigationSource source) : base(source)
    {
    }

    public SearchPanelState((SkyParams, bool Now) skyParams, NavigationSource source) : base(source, skyParams)
    {
    }

    public string SearchText { get; set; } = "";

    /// <summary>"0" relevance, "1" alphabet, "2" date, "3" magnitude.</summary>
    public string SortingTab { get; set; } = "0";
    public float ScrollPosition { get; set; }

    protected override string Icon => "search";
}
