using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const double SlideWindowSeconds = 0.2;
    private const int MovesOfASlide = 4;

    private readonly List<double> _moveTimings = [];
    private bool _touched;
    private bool _isSliding;
    private Vector2? _pointBetweenFingers;
    private Vector3D _mousePos;
    private Vector3D _mouseDelta;
    private double _wheelTime = double.NegativeInfinity;
    private Vector2? _pointOfWheel;

    private IExperienceProvider? _experience;
    private IExperienceProvider? Experience => _experience ??= ServiceInitializer.Instance<IExperienceProvider>();

    /// <summary>The hand has let go, and one still sees the sky turn.</summary>
    public bool IsGliding => !_touched && _deltaAngle.Length > double.DegreesToRadians(_universalFov * 0.005);

    public void TouchBegin(Vector2 pos)
    {
        (_touched, _pointBetweenFingers, _pointOfWheel, _isSliding) = (true, null, null, false);
        (_mousePos, _deltaAngle, _mouseDelta) = (new(pos.X, pos.Y, 1), default, default);
        TrajectoryBegin(pos);
        _moveTimings.Clear();
    }

    public void TouchEnd()
    {
        _touched = false;
        ReleasePath();
        EndCalibration();
    }

    public void TouchMove(Vector2 pos, Vector2 deltaPos)
    {
        if (_flight.Processing || _pointBetweenFingers != null)
            return;
        EndCalibration();
        if (TrajectoryMove(pos, deltaPos))
        {
            Experience?.CompleteTutorial("Tutorial08", completeRestricted: false);
            return;
        }
        (_mousePos, _mouseDelta) = (new(pos.X, pos.Y, 1), deltaPos);
        _moveTimings.Add(Clock.Game);
        ForgetOldMoves();
    }

    public void TouchSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (_flight.Processing || _pointBetweenFingers != null || _activePath != null)
            return;
        if (deltaTime != 0 && deltaPos != Vector2.Zero)
            (_mousePos, _mouseDelta) = (new(pos.X, pos.Y, 1), deltaPos);
        ForgetOldMoves();
        _isSliding = _moveTimings.Count >= MovesOfASlide;
    }

    public void TouchMove2(ReadOnlySpan<Vector2> pos, ReadOnlySpan<Vector2> deltaPos)
    {
        ReleasePath();
        Calibrate(pos, deltaPos);
    }

    public void TouchZoom(ReadOnlySpan<Vector2> pos, ReadOnlySpan<Vector2> deltaPos)
    {
        ReleasePath();
        if (IsCalibrationGesture(deltaPos) || _flight.Processing || _zoom.Processing)
            return;
        var now = Vector2.Distance(pos[1], pos[0]);
        var before = Vector2.Distance(pos[1] - deltaPos[1], pos[0] - deltaPos[0]);
        if (now == 0 || before == 0)
            return;
        _pointBetweenFingers = (pos[0] + pos[1]) / 2;

        // Fingers that nearly touch would zoom wildly.
        var least = Math.Max(Math.Max(Device.Dpi / 2.5f, 20) - Math.Min(now, before), 0);
        Zoom(FasterFarFromChosen((before + least) / (now + least)));
    }

    public void TouchWheel(float wheel, Vector2? at = null)
    {
        if (_flight.Processing || _zoom.Processing)
            return;
        (_wheelTime, _pointOfWheel) = (Clock.Game, at);
        Zoom(Math.Pow(2, -wheel));
    }

    // Reached by even steps, so that every field between the whole sky and a body's disc can be had.
    private void Zoom(double factor)
    {
        _stashTan = (AskedTan * factor) - UniversalTan;

        // A hand counts what is in the window anew.
        ScreenPosKeeper.Cancel();
    }

    private double AskedTan => UniversalTan + _stashTan;

    // Two fingers have little way on a screen: far from the size that frames a chosen body their step counts up to three times.
    private double FasterFarFromChosen(double factor)
    {
        if (factor == 1 || SkyCoreBase.SelectedObject is not { } selected || selected is Star or Constellation)
            return factor;
        var framed = HalfTan(selected.TargetFov(Navigator.Position(Jd), Jd, Navigator));
        return AskedTan > framed ? Math.Pow(factor, Math.Clamp(Math.Log(AskedTan / framed) / Math.Abs(Math.Log(factor)), 1, 3)) : factor;
    }

    private void ForgetOldMoves() => _moveTimings.RemoveAll(time => time < Clock.Game - SlideWindowSeconds);
}
