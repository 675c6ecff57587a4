/*
 * Opens the calendar in windows of many sizes, picks a day, and checks where numbers, signs, rings
 * and bars stand and which events are told. Choose leads the controller to a date and steps 60
 * frames; Cells, Chosen and Controller then give the parts to look at, and Rectangle, Letters and
 * Overlap judge their places. Cells and blocks are filled some frames after they appear, so tests
 * that read their contents wait for IsReady or for a visible item that is not null. Places grow to
 * the right and upwards.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the days show, and that it has room.</summary>
public sealed class CalendarDayTests : CalendarTest
{
    /// <summary>In a wide window, a narrow one and a low one.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 760)]
    [InlineData(1093, 614)]
    public void A_mark_stands_closest_to_its_own_day(int width, int height)
    {
        Stage.Resize(width, height);
        Stage.Step(5);
        Open(new CalendarPanelState(NavigationSource.Button));
        Stage.Step(60);
        // Pairs each active sign with the cell it hangs on, so its owner is known without looking
        // at places.
        var marks = Cells().SelectMany(cell => cell.AnimControl.SceneObject.Children.Where(static it => it.Active)
            .Select(it => (cell, At: it.Get<Control>()!.ScreenMiddle))).ToList();
        // Assert.All passes on an empty list, so the count proves first that there are signs to
        // judge.
        Assert.InRange(marks.Count, 8, 60);
        Assert.All(marks, mark =>
        {
            var byDistance = Cells().OrderBy(cell => Vector2.Distance(cell.Date.ScreenMiddle, mark.At)).ToList();
            Assert.Same(mark.cell, byDistance[0]);
            // Being nearest is not enough: a sign 20 away from its own number must be more than 30
            // away from the next one.
            Assert.True(Vector2.Distance(byDistance[1].Date.ScreenMiddle, mark.At) > 1.5f * Vector2.Distance(mark.cell.Date.ScreenMiddle, mark.At));
        });
    }

    /// <summary>The last day of the midnight Sun has no sunrise, and its sunset comes after midnight. So does its twilight, with both ends.</summary>
    [Fact]
    public void A_sunset_after_midnight_is_told_on_its_evening()
    {
        Sky.LocationProvider.CurrentLocation = new(69.65, 18.96, 10, "Europe/Oslo", Location.Type.User);
        Open(new CalendarPanelState("3", NavigationSource.Button));
        Choose(2027, 7, 26);
        // VisibleItems can hold a null while a block is still being made; the cast below needs the
        // block itself.
        Assert.True(Stage.StepUntil(() => Controller.CalendarInfo.VisibleItems.Values.Any(block => block != null)));
        Stage.Step(3);
        var block = (VisibilityBlock)Controller.CalendarInfo.VisibleItems.Values.Single()!;
        var twilight = block.Twilights.Periods[0];
        Assert.Equal([TextType.Dash, TextType.PlusOneHref, TextType.PlusOneHref, TextType.PlusOneHref],
            new[] { block.SunTimes[0], block.SunTimes[1], twilight.StartTime, twilight.EndTime }.Select(time => time.TextType));
        Assert.Equal((true, true, true), (twilight.StartTime.SceneObject.Active, twilight.Dash.SceneObject.Active, twilight.EndTime.SceneObject.Active));
    }

    /// <summary>One that becomes half as wide and upright keeps the width of its column, and has less room for the picture.</summary>
    [Fact]
    public void Rings_fit_the_shape_of_the_window()
    {
        // Mode "3" shows rings with this setting, and the cast to the ring block in At relies on
        // it.
        ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected.Value = true;
        Open(new CalendarPanelState("3", NavigationSource.Button));
        var wide = At(1000, 700);
        var narrow = At(500, 900);
        // A small step away and back: the layout at 500 by 900 must not depend on the size the
        // window had before.
        At(480, 900);
        Assert.Equal(At(500, 900), narrow);
        Assert.Equal((wide.Column, true), (narrow.Column, narrow.Chart < wide.Chart));

        (float Column, float Height, float Chart) At(int width, int height)
        {
            Stage.Resize(width, height);
            Stage.Step(5);
            Assert.True(Stage.StepUntil(() => Controller.CalendarInfo.VisibleItems.Values.Any(block => block != null)));
            Stage.Step(3);
            var block = (VisibilityBlock_CircleChart)Controller.CalendarInfo.VisibleItems.Values.Single()!;
            return (block.PixelSize.X, block.PixelSize.Y, block.Chart.PixelSize.X);
        }
    }

    /// <summary>Where there is no room in the rings, it stands beside them, and far from those of the day before.</summary>
    [Theory]
    [InlineData(1600, 1000)]
    [InlineData(700, 1000)]
    public void A_number_belongs_to_its_own_rings(int width, int height)
    {
        ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected.Value = true;
        Open(new CalendarPanelState("3", NavigationSource.Button));
        Stage.Resize(width, height);
        Stage.Step(5);
        Assert.True(Stage.StepUntil(() => Cells().All(cell => cell.IsReady)));
        Stage.Step(3);
        // Takes the first row that has a day in each column, as the rows at the ends of a month
        // may be shorter. Rows are told apart by Y and sorted from left to right, since the loop
        // compares neighbours.
        var week = Cells().Cast<VisibilityCalendarCell_CircleChart>().GroupBy(cell => cell.PixelPosition.Y).First(row => row.Count() == CalendarGrid.Columns)
            .OrderBy(cell => cell.PixelPosition.X).ToList();
        for (var i = 1; i < week.Count; i++)
        {
            // The position of the number is its middle, so half of the drawn width lies on either
            // side.
            var (number, half) = (week[i].Date.PixelPosition.X, week[i].Date.RealTextWidth * week[i].Date.PixelScale / 2);
            var (before, after) = (number - half - Rectangle(week[i - 1].Chart).Right, Rectangle(week[i].Chart).Left - number - half);
            // The number stands left of its rings without running into them, and the gap to the
            // day before must be more than twice as wide: 5 on one side asks for more than 10 on
            // the other.
            Assert.True(after >= 0 && before > 2 * after, $"{week[i].Date.Text}: {before}, {after}");
        }
    }

    [Fact]
    public void While_the_window_changes_its_shape_nothing_overlaps()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        foreach (var mode in new[] { "0", "1", "2", "3" })
        {
            Controller.SelectMode(mode);
            for (var i = 0; i <= 26; i++)
            {
                // Runs from 0 to 13 and back to 0, so the window goes from 1280 by 800 to 500 by
                // 891 and returns, meeting the same sizes from both sides.
                var step = i <= 13 ? i : 26 - i;
                Stage.Resize(1280 - (step * 60), 800 + (step * 7));
                Stage.Step(4);
                var (month, day) = (Rectangle(Panel.Column), Rectangle(Controller.CalendarInfo));
                Assert.False(Overlap(month, day), $"{Screen.Width} x {Screen.Height} in mode {mode}");
                var cells = Cells().Select(Rectangle).ToList();
                Assert.True(cells.Count == 31 && !cells.Where((cell, n) => cells.Take(n).Any(other => Overlap(cell, other))).Any());
                Assert.All(cells, cell => Assert.True(cell.Left >= month.Left - 1 && cell.Right <= month.Right + 1));
            }

            // Neither the mode nor the size may move the chosen day or leave a second mark.
            Assert.Equal([10], Marked("ChosenDay"));
        }

        // Each number is whole beside its rings, and both stay in their cell.
        ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected.Value = true;
        // The loop ends in mode "3", and the cast to ring cells below relies on it.
        Stage.Resize(900, 700);
        Stage.Step(5);
        Assert.True(Stage.StepUntil(() => Cells().All(cell => cell.IsReady)));
        Stage.Step(3);
        Assert.All(Cells().Cast<VisibilityCalendarCell_CircleChart>(), cell =>
        {
            Assert.Equal(cell.Date.Text, cell.Date.DisplayString);
            Assert.True(Rectangle(cell.Chart).Right <= Rectangle(cell).Right + 1);
        });

        // Six weeks without a cut row.
        Stage.Resize(1366, 700);
        Stage.Step(5);
        // 1 May 2027 is a Saturday, so its 31 days reach into six weeks.
        Controller.UpdateDate(new(TimeUtils.StartOfDay(2027, 5, 31, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
        Stage.Step(60);
        Assert.False(Panel.Column.CanScrollContent);
        // The window is 700 high and places count from its middle, so -350 is its lower edge.
        Assert.All(Cells(), cell => Assert.True(Rectangle(cell).Bottom >= -350));
    }

    [Fact]
    public void Days_show_what_happens()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Choose(2027, 8, 2);
        var icons = new List<Sprite>();
        Chosen().AnimControl.SceneObject.All(icons);
        // Reading order: Y grows upwards, so its negative puts the highest row first, and X then
        // takes the leftmost.
        var first = icons.Where(icon => icon.SceneObject.Active).MinBy(icon => (-icon.PixelPosition.Y, icon.PixelPosition.X))!;
        Assert.Equal("moon-new", first.SceneObject.Name.Replace("(Clone)", ""));
        Assert.Contains(icons, icon => icon.SceneObject.Active && icon.SceneObject.Name.StartsWith("eclipse", StringComparison.Ordinal));
        Assert.True(Controller.CalendarInfo.ItemCount(0) >= 2);

        Controller.SelectMode("2");
        Choose(2027, 8, 12);
        var cell = (MeteorsCalendarCell)Chosen();
        // Five of the nine lanes have a bar on this day; the free lanes between them stay empty
        // and are not closed up.
        Assert.Equal([0, 2, 4, 6, 8], Enumerable.Range(0, 9).Where(lane => cell.MeteorShowers[lane].SceneObject.Active));

        // In each week its name stands where the bar would begin.
        var names = new List<SpriteText>();
        Page.SceneObject.All(names, false);
        Assert.Equal(4, names.Count(name => name is { Text: "Perseids", SceneObject.ActiveInHierarchy: true }));

        // In December there are so many that some names give way, but not those of the great ones.
        Choose(2026, 12, 24);
        names.Clear();
        Page.SceneObject.All(names, false);
        // Hidden names and other texts of the page go, so that the overlap checks see nothing but
        // meteor names.
        names.RemoveAll(name => !name.SceneObject.ActiveInHierarchy || !name.ColorTag.StartsWith("MeteorLane", StringComparison.Ordinal));
        Assert.Contains(names, name => name.Text == "Ursids");
        Assert.Equal(3, names.Count(name => name.Text == "Geminids"));
        Assert.All(names, name => Assert.DoesNotContain(names, other => other != name && Overlap(Letters(other), Letters(name))));
        var bars = Cells().SelectMany(it => ((MeteorsCalendarCell)it).MeteorShowers).Where(bar => bar.SceneObject.Active).Select(Rectangle).ToList();
        Assert.All(names, name => Assert.DoesNotContain(bars, bar => Overlap(bar, Letters(name))));

        // Ten days of October 1582 never were.
        Choose(1582, 10, 15);
        // After the 4th comes the 15th, the change from the Julian to the Gregorian calendar,
        // which leaves 4 + 17 = 21 cells.
        Assert.Equal([.. Enumerable.Range(1, 4), .. Enumerable.Range(15, 17)], Cells().Select(it => it.SkyParams.Date().Day));

        Controller.SelectMode("0");
        Stage.Step(2);
        var empty = (EmptyListBlock)Controller.CalendarInfo.VisibleItems.Values.Single()!;
        Assert.Equal("No known events", empty.Title.Text);
        Assert.StartsWith("Eclipses are known from 1900 to 2100, all other events from 2025 to 20", empty.Text.Text, StringComparison.Ordinal);

        // The first quarter is lit on the right in London, and on the left in Auckland.
        Assert.InRange(LitSide().X, 0.8f, 1);
        Sky.LocationProvider.CurrentLocation = Auckland;
        Stage.Step(5);
        Assert.InRange(LitSide().X, -1, -0.8f);

        // Turns the right side of the sign with its rotation: X is 1 when the sign is upright and
        // -1 after half a turn. The limit of 0.8 leaves room for a tilt of about 37 degrees.
        Vector3 LitSide()
        {
            Choose(2027, 2, 14);
            var sign = Chosen().AnimControl.SceneObject.Children.Single(static icon =>
                icon.Active && icon.Name.StartsWith("moon-first-quarter", StringComparison.Ordinal));
            return Vector3.Transform(Vector3.UnitX, sign.LocalRotation);
        }
    }

    [Fact]
    public void Signs_of_events_keep_off_the_number_of_their_day()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Choose(2026, 12, 24);
        foreach (var (width, height) in new[] { (1280, 800), (700, 700), (480, 800), (360, 640), (900, 600), (1366, 700), (1600, 1000), (1920, 1005) })
        {
            Stage.Resize(width, height);
            Stage.Step(10);
            var signs = Cells().SelectMany(static cell => cell.AnimControl.SceneObject.Children.Where(static icon => icon.Active)
                .Select(icon => (Day: cell.Date, Icon: icon.Get<Control>()!))).ToList();
            Assert.True(signs.Count > 10);
            Assert.All(signs, it =>
            {
                // Letters gives the height of the digits; left and right are replaced by the width
                // of the text around its middle.
                var (icon, digits, half) = (Rectangle(it.Icon), Letters(it.Day), it.Day.RealTextWidth * it.Day.PixelScale / 2);
                (digits.Left, digits.Right) = (it.Day.PixelPosition.X - half, it.Day.PixelPosition.X + half);
                Assert.False(Overlap(icon, digits), $"{width} x {height}, {it.Day.Text}: {icon} {digits}");

                // It stands over or under the number, or beside it, but not across.
                Assert.True((icon.Left < digits.Right && icon.Right > digits.Left) || (icon.Bottom < digits.Top && icon.Top > digits.Bottom),
                    $"{width} x {height}, {it.Day.Text}: {icon} {digits}");
            });
        }
    }

    /// <summary>The Moon far away, the Earth close to the Sun, and the Quadrantids. Below the number the third sign would be read with the next week.</summary>
    [Fact]
    public void Three_signs_stand_over_their_day()
    {
        Stage.Resize(800, 600);
        Open(new CalendarPanelState(NavigationSource.Button));
        Choose(2027, 1, 3);
        Stage.Step(60);
        var day = Cells().Single(static cell => cell.Date.Text == "3");
        var signs = day.AnimControl.SceneObject.Children.Where(static icon => icon.Active).Select(static icon => icon.Get<Control>()!.ScreenMiddle.Y).ToList();
        Assert.Equal(3, signs.Count);
        Assert.All(signs, height => Assert.True(height > day.Date.ScreenMiddle.Y));
    }

    [Fact]
    public void Connected_events_are_in_the_month_and_in_the_list()
    {
        WallClock.Utc = new DateTime(2027, 1, 10, 12, 0, 0, DateTimeKind.Utc);
        Stage.Step(5);
        var mars = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, CalendarEventObject.Mars.Number)!;
        var state = new ConnectedEventsViewState(new ObjectInfoProvider(mars), (Sky.SkyParamsProvider().Now, true), NavigationSource.Item);
        var view = Open<ConnectedEventsView>(state);
        // The view begins in January, with no month before it to go to; the click leads to
        // February, where Mars is in opposition on the 19th.
        Assert.False(view.GridController.Bar.PrevButton.SceneObject.Active);
        Click(view.GridController.Bar.NextButton);
        Stage.Step(60);
        var cells = new List<EventsCalendarCell>();
        view.GridController.Grid.CurrentGrid.SceneObject.All(cells);
        var opposition = cells.Single(cell => cell.SceneObject.ActiveInHierarchy && cell.SkyParams.Date().Day == 19);
        Assert.Contains(opposition.AnimControl.SceneObject.Children, icon => icon.Active && icon.Name.StartsWith("opposition", StringComparison.Ordinal));
        Click(opposition);
        Stage.Step(90);
        // The click on the day has to scroll the list until the opposition is its first row.
        var (row, index) = view.EventList.FirstVisibleItem;
        Assert.Contains("Opposition", ((EventCell)view.EventList.GetItem(row, index)!).TextsControl!.NameText.Text, StringComparison.Ordinal);

        // Back from an event's card: the chosen day cuts off nothing that comes before it.
        var count = view.EventList.ItemCount(0);
        // The same state is set again, as on coming back. The list must keep its length, and the
        // view must not start again at its first month, where PrevButton was hidden.
        view.SetState(state, () => { });
        Stage.Step(3);
        Assert.Equal(count, view.EventList.ItemCount(0));
        Assert.True(view.GridController.Bar.PrevButton.SceneObject.Active);
    }

    /// <summary>
    /// It takes more than half a point in both directions, so edges that touch are no overlap: a
    /// right edge of 10 and a left edge of 9.6 pass.
    /// </summary>
    private static bool Overlap((float Left, float Right, float Bottom, float Top) a, (float Left, float Right, float Bottom, float Top) b) =>
        a.Left < b.Right - 0.5f && b.Left < a.Right - 0.5f && a.Bottom < b.Top - 0.5f && b.Bottom < a.Top - 0.5f;

    /// <summary>
    /// Takes the start of the day in the zone of the present location, so a new location has to be
    /// set before the call. The 60 frames let the page change.
    /// </summary>
    private void Choose(int year, int month, int day)
    {
        Controller.UpdateDate(new(TimeUtils.StartOfDay(year, month, day, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
        Stage.Step(60);
    }

    /// <summary>
    /// Single fails when no cell, or more than one, stands for the selected date.
    /// </summary>
    private CalendarCell Chosen() => Cells().Single(cell => cell.IsActual(Controller.SelectedParams));
}
