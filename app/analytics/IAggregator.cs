using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Counts the ways through the program: its screens, the search, the quick settings and the round button.</summary>
public interface IAggregator
{
    /// <summary>Its transitions are counted. The first one set also sends the reports of the start.</summary>
    NavigationManager? NavigationManager { get; set; }

    /// <summary>The round button was pressed.</summary>
    /// <param name="panel">What is open; none is the main screen.</param>
    void LogFLB(FLBState state, IPanelState? panel);
    void LogSearchTag(string tag);
    void LogSearchAttempt(string text);
    void LogSearchClick(SearchItem? item, SearchItemType type);

    /// <param name="location">Name of the place.</param>
    void LogFastSettings(string? location, float magnitude, float brightness, SelectedToolType selectedTool, bool nightModeEnabled,
        GridVisibility gridVisibility, bool constellationGraphEnabled, bool constellationImageEnabled);

    /// <param name="byMove">Pulled down, not clicked away.</param>
    void LogCloseFastSettings(bool byMove);

    /// <summary>The user was asked whether advertisers may follow.</summary>
    void LogAppTracking(string appTrackingPlace, bool granted, bool skipped);
    void LogAppTrackingStatus(bool isAvailable, string status);
}
