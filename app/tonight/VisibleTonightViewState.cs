using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Tonight's list as the user left it.</summary>
public sealed class VisibleTonightViewState : ViewPanelState<VisibleTonightView>
{
    /// <param name="restoreTime">Takes over day and mode of the panel's state before.</param>
    public VisibleTonightViewState(NavigationSource source, DirectionSelectionStatus status,
        Vector2 directionVec, Vector2 directionVecTolerance, bool restoreTime)
        : base(source)
    {
        RestoreTime = restoreTime;
        Take(status, directionVec, directionVecTolerance);
    }

    public VisibleTonightViewState((SkyParams, bool Now) skyParams, NavigationSource source, DirectionSelectionStatus status, Vector2 directionVec,
        Vector2 directionVecTolerance) : base(source, skyParams) => Take(status, directionVec, directionVecTolerance);

    /// <summary>"0" type, "1" alphabet, "2" date, "3" magnitude.</summary>
    public string SortingTab { get; set; } = "0";
    public VisibleTonightParams? VisibleTonightParams { get; set; }
    public DisplayedObjects DisplayedObjects { get; set; } = new();
    public List<CalendarEvent> Events { get; set; } = [];
    public List<SkyObject> Objects { get; set; } = [];

    /// <summary>The key of the text that stands in place of an empty list.</summary>
    public string? WhyEmpty { get; set; }
    public DirectionSelectionStatus DirectionSelectionStatus { get; set; }
    public Vector2 LastSelectedDirectionVec { get; set; }
    public Vector2 LastSelectedDirectionVecTolerance { get; set; }
    public bool RestoreTime { get; set; }

    /// <summary>The midnight before the evening that the user has chosen; null while the panel's moment decides.</summary>
    public double? ChosenNight { get; set; }

    private void Take(DirectionSelectionStatus status, Vector2 direction, Vector2 tolerance)
    {
        DirectionSelectionStatus = status;
        if (status == DirectionSelectionStatus.Completed)
            (LastSelectedDirectionVec, LastSelectedDirectionVecTolerance) = (direction, tolerance);
    }

    protected override string Icon => "telescope";
}
