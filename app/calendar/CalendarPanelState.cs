using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The calendar as the user left it.</summary>
public sealed class CalendarPanelState : ViewPanelState<CalendarPanel>
{
    public CalendarPanelState(NavigationSource source) : base(source)
    {
    }

    public CalendarPanelState((SkyParams, bool Now) skyParams, NavigationSource source) : base(source, skyParams)
    {
    }

    /// <param name="selectTab">"0" events, "1" Moon, "2" meteor showers, "3" visibility.</param>
    public CalendarPanelState(string selectTab, NavigationSource source) : base(source) => (SelectedTab, NeedToUseSelectTab) = (selectTab, true);

    public string SelectedTab { get; set; } = "0";

    /// <summary>The panel opens on the given tab instead of the one left last.</summary>
    public bool NeedToUseSelectTab { get; set; }

    /// <summary>The panel has shown it before, and comes back to its tab.</summary>
    internal bool WasShown { get; set; }

    protected override string Icon => "calendar";
}
