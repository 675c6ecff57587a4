using System.Numerics;

namespace Ostrel.Sky;

// The tail shows the places of the last frames while the clock runs faster than the real one.
public partial class SatelliteSceneObject
{
    private const int TailLength = 8;

    private Vector3D[] _tailPath = [];
    private int _tailStart;

    /// <summary>Frames for which the tail of a satellite that has left the window still reaches into it.</summary>
    private int _tailWasVisible;
    private double _lastJd;

    /// <summary>Set in the scene, for those that draw one.</summary>
    public PlainLineMesh? Tail { get; set; }

    protected virtual void UpdateTail(bool isSelected, bool isVisible)
    {
        if (Tail == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        if (isVisible)
            _tailWasVisible = TailLength;
        var present = _satellite.GetPosition(_timeData.Jd, navigator);
        var isShown = _tailWasVisible > 0 && _satellite.IsValidTime(_timeData, _viewer) && !isSelected && !_timeData.NowMode && _timeData.Jd != _lastJd;
        if (Tail.SceneObject.Active != isShown)
            Tail.SceneObject.Active = isShown;
        if (_tailPath.Length == 0 || !isShown)
            Array.Fill(_tailPath = _tailPath.Length == 0 ? new Vector3D[TailLength] : _tailPath, present);
        _tailPath[_tailStart] = present;
        _tailStart = (_tailStart + 1) % TailLength;
        (_tailWasVisible, _lastJd) = (Math.Max(_tailWasVisible - 1, 0), _timeData.Jd);
        if (!isShown)
            return;

        (Tail.Viewer, Tail.LineWidth) = (_viewer, SatellitePointSurface.PointSize / 2);
        Tail.LineColor = _tailColor with { A = _spriteColor.A };
        Tail.DotColor = Tail.LineColor with { A = 0 };
        Tail.GenerateMesh(_tailPath, _tailStart, TailLength, present);

        // It ends where the satellite is, and lies below it.
        Tail.SceneObject.LocalPosition = Vector3.Zero;
    }
}
