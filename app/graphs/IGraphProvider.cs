using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Owns all that is drawn in a graph. The graph tells it when, and moves the time.</summary>
/// <remarks>Lengths are in points, dates are Julian, periods in days.</remarks>
public interface IGraphProvider
{
    /// <summary>Its moment is the graph's middle.</summary>
    ITimeProvider? TimeProvider { get; }

    /// <summary>The first curve.</summary>
    GraphObjectBase? MainTrajectoryObject { get; }

    /// <summary>The window's width.</summary>
    double TrajectoryPeriod { get; }
    double TrajectoryCenterJd { get; }

    /// <summary>Days a second from which on the graph doesn't follow.</summary>
    double HorizontalGridUpdatingSpeed { get; }

    /// <summary>How far the middle may move before grids and marks are made anew.</summary>
    double HorizontalGridUpdatePeriod { get; }

    /// <summary>Points for a day.</summary>
    float PointsPerJd(Vector2 thisSize);
    TimeHrefClickedHandler? TimeHrefClicked { get; set; }
    JdLongPressedHandler? JdLongPressed { get; set; }
    void SetState(SkyObject[] skyObjects, ITimeProvider timeProvider, IEventTimeItemInfoProvider? eventItemInfoProvider);
    void CreateLines(Control parent);
    void CreateHorizontalGrid(Control parent, double centerJd);
    void CreateVerticalGrid(Control parent, double centerJd);
    void CreateEvents(Control parent, double centerJd, double fromJd, double toJd);
    void UpdateTrajectories();
    void UpdateLines();
    void UpdatePoints();
    void UpdateHorizontalItems(Control parent, double centerJd);
    void UpdateVerticalItems(double centerJd);
    void UpdateEvents(Control parent, double centerJd);
    void UpdateGridItemsAlpha(Control parent);

    /// <summary>Within a minute.</summary>
    bool IsTimeNearProviderTime(EventTimeItem item);
    void SetEventItemsParameters(bool wasClicked);
    void ReleaseResources();
}
