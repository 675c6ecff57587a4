using Xunit;

namespace Ostrel.Tests;

public sealed class SliderTests : IDisposable
{
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly List<string> _told = [];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_tap_brings_the_thumb_under_the_finger()
    {
        var slider = AddSlider();
        Assert.Equal(0.5, slider.Progress);
        _stage.Click(445, 300);
        Assert.Equal(0.75, slider.Progress);
        Assert.Equal(45, slider.Normal!.PixelPosition.X);
        Assert.Equal(135, slider.Track!.DesignSize.X);
        Assert.Equal(["changed 0.75 False", "changed 0.75 False", "end"], _told);
    }

    [Fact]
    public void A_drag_past_the_ends_stops_there()
    {
        var slider = AddSlider();
        _stage.Drag(new(400, 300), new(700, 300), 0.1);
        Assert.Equal(1, slider.Progress);
        Assert.Contains("changed 1.00 True", _told);
        _stage.Drag(new(400, 300), new(100, 300), 0.1);
        Assert.Equal(0, slider.Progress);

        // Half a thumb stands past the end and can be taken there.
        _stage.Click(505, 300);
        Assert.Equal(1, slider.Progress);

        slider.Progress = -0.5;
        _stage.Step();
        Assert.Equal((-0.5, -90), (slider.Progress, slider.Normal!.PixelPosition.X));
    }

    [Fact]
    public void A_quick_drag_counts_up_to_its_end()
    {
        var slider = AddSlider();
        _stage.Drag(new(400, 300), new(445, 300), 0);
        Assert.Equal(0.75, slider.Progress);
    }

    /// <summary>The mouse has gone on by the time that a tap is made up for.</summary>
    [Fact]
    public void A_tap_that_had_to_wait_counts_where_it_was()
    {
        var (slider, isWaiting) = (AddSlider(), true);
        MouseManager.MustWait = () => isWaiting;
        _stage.Click(445, 300);
        _stage.Point(330, 300);
        _stage.Step();
        isWaiting = false;
        _stage.Step();
        Assert.Equal(0.75, slider.Progress);
    }

    [Fact]
    public void Without_room_for_the_thumb_the_value_stays()
    {
        var slider = AddSlider(inset: 150);
        _stage.Click(410, 300);
        Assert.Equal(0.5, slider.Progress);
        Assert.Equal(["changed 0.50 False", "changed 0.50 False", "end"], _told);
    }

    [Theory]
    [InlineData(400, 420, 0.6f, 0.75f, "in the middle the low thumb is taken")]
    [InlineData(440, 460, 0.25f, 0.8f, "the high thumb is nearer")]
    [InlineData(350, 320, 0.1f, 0.75f, "the low thumb is nearer")]
    public void The_nearer_thumb_follows(float from, float to, float low, float high, string why)
    {
        var slider = AddRange();
        _stage.Drag(new(from, 300), new(to, 300), 0.2);
        Assert.True(Math.Abs(slider.Progress.Low - low) < 1e-5 && Math.Abs(slider.Progress.High - high) < 1e-5, $"{why}: {slider.Progress}");
        Assert.Equal((slider.Progress.Low * 200) - 100, slider.NormalLow!.PixelPosition.X, 1e-3);
        Assert.Equal(slider.Progress.Length * 200, slider.Track!.DesignSize.X, 1e-3);
    }

    [Fact]
    public void A_thumb_pulled_past_the_other_leaves_it_behind()
    {
        var slider = AddRange();
        slider.Progress = FloatRange.CreateFromBounds(0.2f, 0.6f);
        slider.OnBegin(new(340, 300));
        slider.OnMove(new(460, 300), new(120, 0));
        Assert.Equal(0.6f, slider.Progress.Low, 1e-5);
        Assert.Equal(0.8f, slider.Progress.High, 1e-5);
        Assert.True(slider.PressedHigh!.SceneObject.Active && slider.NormalLow!.SceneObject.Active);
        Assert.False(slider.NormalHigh!.SceneObject.Active || slider.PressedLow!.SceneObject.Active);
    }

    [Fact]
    public void The_wheel_passes_over_it_to_the_list_around()
    {
        var list = _root.AddFilling<Recorder>("list", made => (made.MouseControl, made.Scrolls) = (true, true));
        var slider = TemplateParts.Create<Slider>("Templates/Interface/Slider", list.SceneObject.AddFilling<Control>("row").SceneObject)!;
        _stage.Step();
        _stage.Point(440, 300);
        _stage.Wheel(2);
        _stage.Step();
        Assert.Equal((2, 0.5), (list.Wheel, slider.Progress));
    }

    private Slider AddSlider(float inset = 10)
    {
        var slider = TemplateParts.Create<Slider>("Templates/Interface/Slider", _root, made =>
        {
            var track = made.SceneObject.Find("track")!.Get<Control>()!;
            (track.BorderMin, track.BorderMax) = (new(inset, 0), new(inset, 0));
            made.OnChanged = (_, progress, moving) => _told.Add(FormattableString.Invariant($"changed {progress:0.00} {moving}"));
            made.OnSlideEnd = _ => _told.Add("end");
        })!;
        _stage.Step();
        return slider;
    }

    private RangeSlider AddRange()
    {
        var slider = TemplateParts.Create<RangeSlider>("Templates/Interface/RangeSlider", _root)!;
        _stage.Step();
        return slider;
    }
}
