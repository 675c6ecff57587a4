using Xunit;

namespace Ostrel.Tests;

public sealed class SpinnerTests : IDisposable
{
    private readonly Stage _stage = new(800, 600);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void It_loses_speed_and_stops_dead()
    {
        var drum = Add();
        drum.SliderSpeed = 1000;
        Assert.Equal(833.333, drum.InertionTarget, 1e-3);
        _stage.Step(89);
        Assert.True(drum.SliderSpeed > 100);
        _stage.Step(2);
        Assert.Equal(0, drum.SliderSpeed);
        Assert.Equal(825, drum.SliderPos, 1e-3);
    }

    [Theory]
    [InlineData(12.3, 10)]
    [InlineData(19.5, 20)]
    [InlineData(-0.5, 0)]
    public void It_stops_on_the_grid(double position, double rest)
    {
        var drum = Add();
        (drum.Discretization, drum.SliderPos, drum.SliderSpeed) = (10, position, 300);
        drum.Stop();
        Assert.Equal((rest, 0), (drum.SliderPos, drum.SliderSpeed));
        drum.Continue();
        Assert.Equal((position, 300), (drum.SliderPos, drum.SliderSpeed));
    }

    [Fact]
    public void It_creeps_to_the_grid_in_the_direction_it_had()
    {
        var drum = Add();
        (drum.Discretization, drum.SliderPos, drum.SliderSpeed) = (10, 15, 50);
        _stage.Step(5);
        Assert.InRange(drum.SliderPos, 16.5, 19);
        _stage.Step(10);
        Assert.Equal((20, 0), (drum.SliderPos, drum.SliderSpeed));
    }

    [Theory]
    [InlineData(930, 200, 0.7)]
    [InlineData(1030, 100, 0.2)]
    [InlineData(-30, 0, 0.2)]
    public void It_arrives_softly_at_a_border(double position, double speed, double seconds)
    {
        var drum = Add();
        (drum.Physics, drum.MinimalPos, drum.MaximalPos) = (Spinner.PhysicsType.BORDER_SLOWDOWN, 0, 1000);
        (drum.SliderPos, drum.SliderSpeed) = (position, speed);
        var border = position < 0 ? 0 : 1000;
        var frames = (int)Math.Round(seconds * 60);
        _stage.Step(frames - 2);
        Assert.NotEqual(border, drum.SliderPos);
        _stage.Step(3);
        Assert.Equal((border, 0), (drum.SliderPos, drum.SliderSpeed));
    }

    [Fact]
    public void A_fling_goes_on_and_a_touch_stops_it()
    {
        var drum = Add();
        _stage.Drag(new(400, 280), new(400, 340), 0.2);
        var dropped = drum.SliderPos;
        Assert.InRange(dropped, 50, 66);
        _stage.Step(5);
        Assert.True(drum.SliderPos > dropped + 10);
        _stage.Click(400, 300);
        var stopped = drum.SliderPos;
        _stage.Step(5);
        Assert.Equal((stopped, 0), (drum.SliderPos, drum.SliderSpeed));

        // The next pull counts whole.
        drum.Physics = Spinner.PhysicsType.NO_INNERTION;
        _stage.Drag(new(400, 280), new(400, 340), 0.2);
        Assert.Equal(stopped + (60 / drum.PixelScale), drum.SliderPos, 0.01);

        var changes = new List<double>();
        drum.OnSlided = (_, _, change) => changes.Add(change);
        drum.IgnoreSlide = true;
        drum.OnMove(default, new(0, 20));
        drum.OnMove(default, new(0, 20));
        Assert.Equal([0, 20], changes);
    }

    [Fact]
    public void Let_go_it_stands_where_the_finger_brought_it()
    {
        var drum = Add();
        drum.Physics = Spinner.PhysicsType.NO_INNERTION;
        _stage.Drag(new(400, 280), new(400, 340), 0.2);
        _stage.Step();
        Assert.Equal(60 / drum.PixelScale, drum.SliderPos, 0.01);
    }

    [Theory]
    [InlineData(-10, 0, 4, 192, 70)]
    [InlineData(0, 50, 4, 192, 0)]
    [InlineData(0, 250, 4, 144, 0)]
    [InlineData(0, 500, 4, 96, 0)]
    [InlineData(0, 500, 1, 144, 0)]
    [InlineData(0, -250, 4, 48, 0)]
    [InlineData(0, -500, 4, 0, 0)]
    public void The_strip_shows_position_and_speed(double position, double speed, int levels, float left, float top)
    {
        var drum = Add();
        (drum.SliderPos, drum.SliderSpeed, drum.UvBlurLevels) = (position, speed, levels);
        drum.SetUV();
        var uv = drum.SceneObject.Get<MeshRenderer>()!.Mesh!.Uv0[2];
        Assert.Equal(left, uv.X * 288, 1e-3);
        Assert.Equal(top, (1 - uv.Y) * 640, 1e-3);
    }

    private Spinner Add()
    {
        var drum = TemplateParts.Create<Spinner>("Templates/Interface/Drum", _root)!;
        _stage.Step(2);
        return drum;
    }
}
