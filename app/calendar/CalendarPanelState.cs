using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The calendar as the user left it.</summary>
public sealed class CalendarPanelState : ViewPanelState<CalendarPanel>, IMonthState
{
    public CalendarPanelState(NavigationSource source) : base(source)
    {
    }

    public CalendarPanelState((SkyParams, bool Now) skyParams, NavigationSource source) : base(source, skyParams)
    {
    }

    /// <param name="selectTab">"0" events, "1" Moon, "2" meteor showers, "3" visibility.</param>
    public CalendarPanelState(string selectTab, NavigationSource source) : base(source) => SelectedTab = selectTab;

    /// <summary>The one left last, unless somebody asks for another.</summary>
    public string SelectedTab { get; set; } = ScreenChoices.Current.CalendarMode;
    public (int Year, int Month)? ShownMonth { get; set; }

    /// <summary>Also the one that was chosen already.</summary>
    public bool IsDayClicked { get; set; }

    protected override string Icon => "calendar";
}
