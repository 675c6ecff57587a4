using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class DrumTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly DrumTimePicker _picker;
    private int _told;

    public DrumTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        _picker = TemplateParts.Create<TimePickView>("Templates/Interface/TimePick", root)!.TimePicker;
        _picker.TimeChanged = () => _told++;
        _stage.Step(2);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>From 31 January to February, and to a day that February lacks.</summary>
    [Theory]
    [InlineData(2024, 0, 29)]
    [InlineData(2023, 0, 28)]
    [InlineData(2023, 1, 1)]
    [InlineData(2023, -1, 28)]
    public void The_day_exists_in_its_month(int year, int turned, int day)
    {
        _picker.Time = (year, turned == 0 ? 1 : 2, turned == 0 ? 31 : turned > 0 ? 28 : 1, 12, 0);
        if (turned == 0)
            _picker.Month.ScrollToIndex(2);
        else
            _picker.Day.ScrollToIndex(_picker.Day.CurrentIndex + turned);
        Assert.True(_stage.StepUntil(() => !_picker.IsAnimating, 10));
        Assert.Equal((year, 2, day), (_picker.Time.Year, _picker.Time.Month, _picker.Time.Day));
        Assert.Equal((1, false), (_told, _picker.IsBadDay));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(-4, false)]
    [InlineData(-1, true)]
    [InlineData(-100, false)]
    [InlineData(1500, false)]
    [InlineData(1900, true)]
    public void Leap_years_are_those_of_the_time(int year, bool isBad) => Assert.Equal(isBad, _picker.CheckBadDay(year, 2, 29, 0, false));

    /// <summary>The fourth of October 1582 was followed by the fifteenth.</summary>
    [Theory]
    [InlineData(10, 0, 4)]
    [InlineData(5, 1, 15)]
    [InlineData(14, -1, 4)]
    public void No_drum_offers_days_that_the_calendar_lacks(int day, int direction, int right)
    {
        _picker.Time = (1582, 10, day, 12, 0);
        Assert.True(_picker.CheckBadDay(1582, 10, day, direction, true));
        Assert.True(_stage.StepUntil(() => !_picker.IsAnimating, 10));
        Assert.Equal((1582, 10, right), (_picker.Time.Year, _picker.Time.Month, _picker.Time.Day));
    }

    [Fact]
    public void A_drag_ends_on_a_whole_item_and_leaves_no_speed()
    {
        _picker.Time = (2025, 6, 15, 10, 30);
        var at = _picker.Hour.PixelPosition + new Vector2(640, 400);

        // Up by more than an item, and a little on.
        _stage.Drag(at, at + new Vector2(0, 50), 0.5);
        _stage.Step(120);
        Assert.Equal((false, false), (_picker.IsAnimating, _picker.IsMoving));
        Assert.InRange(_picker.Time.Hour, 11, 13);

        // Each notch is one item, and down is later.
        _picker.Time = (2025, 6, 15, 10, 59);
        at = _picker.Minute.PixelPosition + new Vector2(640, 400);
        _stage.Point(at.X, at.Y);
        _stage.Wheel(-2);
        _stage.Step(120);
        Assert.Equal(1, _picker.Time.Minute);

        // A tap brings the item to the middle.
        _stage.Click(at.X, at.Y + 42);
        _stage.Step(120);
        Assert.Equal(0, _picker.Time.Minute);
    }

    /// <summary>A touchpad sends dozens of them at a stroke.</summary>
    [Fact]
    public void Quick_notches_turn_the_years_one_by_one()
    {
        _picker.Time = (2025, 6, 15, 10, 59);
        var at = _picker.Year.PixelPosition + new Vector2(640, 400);
        _stage.Point(at.X, at.Y);
        for (var i = 0; i < 40; i++)
            _stage.Wheel(-1);
        Assert.True(_stage.StepUntil(() => !_picker.IsAnimating, 10));
        Assert.Equal(2065, _picker.Time.Year);
    }

    [Fact]
    public void Arrow_keys_turn_the_drum_to_which_tab_has_led()
    {
        _picker.Time = (2025, 6, 15, 10, 59);
        _stage.Press(Key.Tab);
        _stage.Press(Key.Down);
        _stage.Press(Key.Down);
        _stage.Press(Key.Tab);
        _stage.Press(Key.Up);
        _stage.Step(180);
        Assert.Equal((2027, 5, 15, 10, 59), _picker.Time);
    }

    /// <summary>Over a drum they set it, over none the year, and after a Tab the one to which that has led.</summary>
    [Fact]
    public void Typed_digits_set_a_drum()
    {
        _picker.Time = (2025, 1, 31, 10, 59);
        foreach (var digit in "1066")
            _stage.Type(digit.ToString());
        Assert.Equal((1066, 1, 31, 10, 59), _picker.Time);

        var at = _picker.Month.PixelPosition + new Vector2(640, 400);
        _stage.Point(at.X, at.Y);
        _stage.Type("02");
        Assert.True(_stage.StepUntil(() => !_picker.IsAnimating, 10));
        Assert.Equal((1066, 2, 28, 10, 59), _picker.Time);

        // 31 is no month, and 3 is one.
        _stage.Type("1");
        _stage.Type("3");
        Assert.Equal(3, _picker.Time.Month);
        _stage.Press(Key.Tab);
        _stage.Type("476");
        Assert.Equal(476, _picker.Time.Year);
    }

    [Fact]
    public void Flick_after_flick_leads_through_the_centuries()
    {
        _picker.Time = (2025, 6, 15, 10, 59);
        var at = _picker.Year.PixelPosition + new Vector2(640, 400);
        for (var i = 0; i < 7; i++)
        {
            _stage.Drag(at, at - new Vector2(0, 80), 0.1);
            _stage.Step(20);
        }
        Assert.True(_stage.StepUntil(() => !_picker.IsAnimating, 10));
        Assert.InRange(_picker.Time.Year, -1500, 1100);

        // One alone stays as it was.
        var before = _picker.Time.Year;
        _stage.Step(120);
        _stage.Drag(at, at + new Vector2(0, 80), 0.1);
        Assert.True(_stage.StepUntil(() => !_picker.IsAnimating, 10));
        Assert.InRange(_picker.Time.Year, before + 4, before + 30);
    }

    [Fact]
    public void The_second_half_of_the_day_moves_the_hours_only_by_hand()
    {
        _picker.AmPm = true;
        _stage.Step(2);
        _picker.Time = (2025, 6, 15, 0, 0);
        Assert.Equal(("12", "01", "12"), (_picker.Hour.GetString(0), _picker.Hour.GetString(13), _picker.Hour.GetString(12)));
        _picker.Hour.ScrollToIndex(13);
        _stage.Step(180);
        Assert.Equal((1, 13), (_picker.Am.CurrentIndex, _picker.Time.Hour));

        var at = _picker.Am.PixelPosition + new Vector2(640, 400);
        _stage.Point(at.X, at.Y);
        _stage.Wheel(1);
        _stage.Step(180);
        Assert.Equal((0, 1), (_picker.Am.CurrentIndex, _picker.Time.Hour));
    }

    [Fact]
    public void December_is_the_twelfth_month()
    {
        _picker.Time = (2025, 12, 31, 23, 59);
        Assert.Equal((2025, 12, 31, 23, 59), _picker.Time);
        Assert.Equal("Dec", _picker.Month.GetString(12));
    }
}
