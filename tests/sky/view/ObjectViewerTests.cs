/*
 * Checks how the object viewer answers drags, flicks, the wheel and animated zooms, and the
 * formulas that limit and convert its field of view. The viewer is driven by hand: Frame steps an
 * undrawn stage, hands over the input and then calls Update, so a gesture is a series of Frame
 * calls between OnBegin and OnEnd.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class ObjectViewerTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly ObjectViewer _viewer = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_rubber_band_presses_what_goes_too_far()
    {
        // 3 lies 0.5 beyond the limit of 2.5 and keeps 0.417 of that; even 100 stays below 5.
        Assert.Equal(2.917, ObjectViewer.ClampedTan(3, 0.25, 2.5), 3);
        Assert.InRange(ObjectViewer.ClampedTan(100, 0.25, 2.5), 4, 5);
        // tan 30° / 0.5 = 1.1547, and twice its arctangent is 98.2°. The second value checks that
        // the way back gives 60 again.
        Assert.Equal((98.2, 60.0), (Math.Round(NaturalViewer.UniversalFovByCamera(60, 0.5), 1),
            Math.Round(NaturalViewer.CameraFovByUniversal(NaturalViewer.UniversalFovByCamera(60, 0.5), 0.5), 6)));
    }

    /// <summary>On the object and beside it the finger takes the surface along; a flick goes on and slows down.</summary>
    [Theory]
    [InlineData(640)]
    [InlineData(1200)]
    public void A_drag_turns_the_object_and_a_flick_keeps_it_turning(float x)
    {
        _viewer.OnBegin(new(x, 400));
        for (var i = 1; i <= 10; i++)
            Frame(() => _viewer.OnMove(new(x, 400 + (10 * i)), new(0, 10)));
        var held = QuaternionD.Angle(QuaternionD.Identity, _viewer.Rotation);
        Assert.True(held > 0.01);
        _viewer.OnEnd();
        Frame(() => { });
        // The first frame after the release is left out; the two after it are compared, and the
        // later must turn by 90 to 98 percent of the earlier.
        var before = _viewer.Rotation;
        Frame(() => { });
        var first = QuaternionD.Angle(before, _viewer.Rotation);
        before = _viewer.Rotation;
        Frame(() => { });
        Assert.InRange(QuaternionD.Angle(before, _viewer.Rotation) / first, 0.9, 0.98);
    }

    /// <summary>From the middle outwards, past the edge and beside it; the way back takes it where it was.</summary>
    [Theory]
    [InlineData(640, 400, 100, 0)]
    [InlineData(640, 500, 0, 100)]
    [InlineData(640, 500, 100, 0)]
    [InlineData(900, 400, 200, 0)]
    public void A_drag_turns_it_as_far_in_many_frames_as_in_few(float x, float y, float right, float up)
    {
        var (from, way) = (new Vector2(x, y), new Vector2(right, up));
        double Drag(int frames, bool andBack)
        {
            _viewer.UserRotation = QuaternionD.Identity;
            _viewer.OnBegin(from);
            foreach (var sign in andBack ? [1, -1] : (int[])[1])
                for (var i = 1; i <= frames; i++)
                {
                    // On the way back the finger runs from the far end to the start: with 60
                    // frames, the first step back stands at 59/60 of the way.
                    var gone = sign > 0 ? i : frames - i;
                    Frame(() => _viewer.OnMove(from + (way * gone / frames), sign * way / frames));
                }

            // The finger rests without OnEnd, so turning that lags behind the moves still counts
            // in the angle.
            for (var i = 0; i < 60; i++)
                Frame(() => { });
            return QuaternionD.Angle(QuaternionD.Identity, _viewer.Rotation) * 180 / Math.PI;
        }

        var slow = Drag(60, andBack: false);
        Assert.InRange(slow, 20, 110);
        Assert.InRange(Drag(6, andBack: false), slow - 10, slow + 10);
        Assert.InRange(Drag(60, andBack: true), 0, 5);
    }

    [Fact]
    public void A_notch_halves_the_view_and_an_animated_zoom_stays()
    {
        _viewer.OnWheel(1);
        for (var i = 0; i < 60; i++)
            Frame(() => { });
        Assert.Equal(0.5, _viewer.UserTan, 3);
        _viewer.AnimatedZoom(4, 0.5f);
        for (var i = 0; i < 120; i++)
            Frame(() => { });
        // A view drawn back to the wheel's 0.5 after the animation would fail here.
        Assert.Equal(4, _viewer.UserTan, 3);
    }

    private void Frame(Action input)
    {
        _stage.Step();
        input();
        _viewer.Update();
    }
}
