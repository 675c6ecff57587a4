using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The way between the moments of a curve, for its line. It lies in the frame of the curve and moves with it.</summary>
public sealed class SkyCurveTrajectoryObject(SolarObject solarObject, bool isHorizontal, INavigator navigator) : ITrajectoryObject
{
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();
    private IReadOnlyList<SkyCurvePosition> _positions = [];
    private SplineD? _spline;

    public double TrajectoryTimeShift => 0;

    /// <summary>The first moments that it is given stay.</summary>
    public void UpdateTimes(IReadOnlyList<SkyCurvePosition> positions)
    {
        if (_positions.Count > 0 || positions.Count == 0)
            return;
        _positions = [.. positions];
        _spline = new SplineD { CalcVal = x => _positions[Math.Clamp((int)Math.Floor(x), 0, _positions.Count - 1)].FixedPosition, Step = 1, Regular = true };
        _spline.SetHashLimit(_positions.Count + 4);
    }

    public Vector3D TrajectoryPosition(double jd, bool scaled)
    {
        if (_spline == null)
            return Vector3D.Zero;
        var (low, high) = (0, _positions.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_positions[middle].Jd > jd)
                high = middle;
            else
                low = middle + 1;
        }
        var before = Math.Max(low - 1, 0);
        if (low == 0 || low == _positions.Count)
            return _spline.GetValue(before);
        var (from, to) = (_positions[before].Jd, _positions[low].Jd);
        return _spline.GetValue(before + ((jd - from) / (to - from)));
    }

    public SolarObject? TrajectoryParent(double jd) => isHorizontal ? solarObject.Parent(jd) : _objects?.Earth;
    public QuaternionD TrajectoryRotation(double jd) => CurveFrame.At(jd, navigator, isHorizontal).Rotation;
    public Vector3D TrajectoryFocus(double jd, IViewer viewer, bool scaled) => CurveFrame.At(jd, navigator, isHorizontal).Origin;

    // Nobody asks a curve for an orbit.
    public SolarOrbit? TrajectoryOrbit(double jd) => throw new NotSupportedException();
    public void TrajectoryParent(SolarObject? parent) => throw new NotSupportedException();
    public double TrajectoryPeriod(double jd) => throw new NotSupportedException();
    public double TrajectorySize(double jd, bool scaled) => throw new NotSupportedException();
    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => throw new NotSupportedException();
    public void TrajectoryLocalNearFar(Vector3D objectPos, double jd, IViewer viewer, out double near, out double farmnear) =>
        throw new NotSupportedException();
}
