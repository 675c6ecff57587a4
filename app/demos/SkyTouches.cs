using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Hands the pointer, the fingers and the wheel on a sky without an interface to the camera, and a tap to the selection.</summary>
/// <remarks>Before the camera moves, so that the sky follows the hand in the same frame.</remarks>
[Order(-450)]
internal sealed class SkyTouches : Component
{
    private const float TapPixels = 6;

    /// <summary>A hand that stood still for longer has stopped. In a quick move some frames bring nothing new.</summary>
    private const int RestFrames = 3;

    private readonly Vector2[] _fingers = new Vector2[2];
    private readonly Vector2[] _fingerSteps = new Vector2[2];
    private int _down;
    private Vector2 _start;
    private Vector2 _last;
    private Vector2 _pace;
    private int _still;
    private bool _isTap;
    private bool _hasFirstView;

    private static ITouchController? Camera => SkyCoreBase.Viewer as ITouchController;

    protected override void OnUpdate()
    {
        if (Camera is not { } camera)
            return;
        if (!_hasFirstView)
        {
            // Nobody shall begin with an empty corner of the sky.
            _hasFirstView = true;
            new InitialCoordinatesHelper().SetInitialCoordinates();
        }
        if (Input.Wheel != 0)
            camera.TouchWheel(Input.Wheel);
        var fingers = InputWrapper.GetMouseButton(1) && Input.Touches.Count > 1 ? 2 : InputWrapper.GetMouseButton(0) ? 1 : 0;
        var at = fingers == 2 ? Input.Touches[0].Position : Input.Pointer;
        var step = at - _last;
        if (step != Vector2.Zero)
            (_pace, _still) = (step, 0);
        else if (++_still > RestFrames)
            _pace = Vector2.Zero;
        if (fingers > 0 && _down == 0)
        {
            (_start, _isTap) = (at, true);
            camera.TouchBegin(at);
        }
        else if (fingers == 2)
            Pinch(camera);
        else if (fingers == 1 && step != Vector2.Zero)
        {
            _isTap &= Vector2.Distance(_start, at) < TapPixels * Utils.PixelScale(0);
            if (!_isTap)
                camera.TouchMove(at, step);
        }
        else if (fingers == 0 && _down > 0)
            Lift(camera, at);
        (_down, _last) = (fingers, at);
    }

    private void Pinch(ITouchController camera)
    {
        _isTap = false;
        for (var i = 0; i < 2; i++)
        {
            var at = Input.Touches[i].Position;
            _fingerSteps[i] = _down == 2 ? at - _fingers[i] : Vector2.Zero;
            _fingers[i] = at;
        }
        camera.TouchZoom(_fingers, _fingerSteps);
        camera.TouchMove2(_fingers, _fingerSteps);
    }

    // The path under a tap comes first. The end of the touch is the last that the camera hears.
    private void Lift(ITouchController camera, Vector2 at)
    {
        if (!_isTap)
            camera.TouchSlide(at, _pace, Clock.Delta);
        else if (!camera.TrajectoryClick(at))
            ServiceInitializer.Instance<Core.ISelector>()?.Selection?.OnClick(at.X, at.Y);
        camera.TouchEnd();
    }
}
