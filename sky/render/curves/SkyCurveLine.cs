using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Joins the moments of a curve, up to a little beyond the last copy of the body.</summary>
public sealed class SkyCurveLine : Component
{
    private const int MaxPointsCount = 1000;

    // 3.6 seconds.
    private const double Moved = 1 / 24000.0;

    private readonly IndexedDeque<Vector3D> _positions = new();
    private SkyCurveTrajectoryObject? _trajectoryObject;
    private ITimeData? _currentTime;
    private double _lastPointJd = double.NaN;
    private (double Start, double End) _span;

    /// <summary>Set in the scene.</summary>
    public SkyCurveLineMesh? Line { get; set; }

    public void Prepare(SolarObject solarObject, IViewer viewer, ITimeData currentTime, bool isHorizontal)
    {
        if (Line == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        (_currentTime, _lastPointJd) = (currentTime, double.NaN);
        _trajectoryObject = new(solarObject, isHorizontal, navigator);
        (Line.CurrentTime, Line.TrajectoryObject, Line.Viewer) = (currentTime, _trajectoryObject, viewer);
    }

    /// <summary>Once a frame.</summary>
    /// <param name="points">The whole curve.</param>
    /// <param name="lastPointJd">Where the line ends.</param>
    public void UpdateTimes(IReadOnlyList<SkyCurvePosition> points, double lastPointJd)
    {
        if (_trajectoryObject == null || _currentTime == null || Line == null || points.Count < 2)
            return;
        var jd = _currentTime.Jd;
        var origin = _trajectoryObject.TrajectoryFocus(jd, Line.Viewer!, false);
        if (double.IsNaN(_lastPointJd) || Math.Abs(lastPointJd - _lastPointJd) > Moved)
        {
            _lastPointJd = lastPointJd;
            _trajectoryObject.UpdateTimes(points);
            _span = (points[0].Jd, points[^1].Jd);
            Line.SceneObject.Active = true;

            // A year has no end that would fade.
            Line.AllowToBeCycled(true);
            FindPoints();
            Line.GenerateMesh(jd, _positions, 0, 0, _positions.Count - 1, _positions.First, origin);
        }
        else
        {
            Line.RefreshParameters(jd, 0, 0, _positions.Count - 1, _positions.First, origin);
        }
    }

    public void ResetCurve()
    {
        (_trajectoryObject, _lastPointJd) = (null, double.NaN);
        _positions.Clear();
        if (Line == null)
            return;
        Line.TrajectoryObject = null;
        Line.SceneObject.Active = false;
    }

    private void FindPoints()
    {
        _positions.Clear();
        for (var i = 0; i < MaxPointsCount; i++)
        {
            var jd = _span.Start + ((_span.End - _span.Start) / (MaxPointsCount - 1) * i);
            if (jd <= _lastPointJd)
                _positions.AddLast(_trajectoryObject!.TrajectoryPosition(jd, false));
        }
    }
}
