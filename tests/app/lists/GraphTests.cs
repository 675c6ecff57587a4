using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class GraphTests
{
    private const double Minute = 1 / 1440.0;

    /// <summary>Mars and the Sun over Greenwich by the almanac.</summary>
    [Fact]
    public void Mars_rises_and_sets_on_its_curve()
    {
        using var lists = Open();
        var graph = Altitude(lists);
        var marks = Marks(lists.Pages.Altitude).Where(mark => mark.Alpha > 0).Select(mark => mark.Jd).Order().ToList();
        double[] published = [At(12, 9, 0), At(12, 16, 5), At(13, 0, 30), At(13, 8, 56)];
        foreach (var jd in published)
            Assert.Contains(marks, mark => Math.Abs(mark - jd) <= Minute);

        var curve = (GraphObjectAltitude)graph.MainTrajectoryObject!;
        Assert.Equal(35.9, curve.ValueY(At(12, 20, 20)) * 180 / curve.GraphSize.Y, 0.1);
        Assert.Equal(63.4, curve.ValueY(published[2]) * 180 / curve.GraphSize.Y, 0.1);

        // The day ends, then its twilight; the Sun is back.
        foreach (var (jd, altitude) in new[] { (At(12, 16, 16), 0.0), (At(12, 16, 55), -6), (At(13, 8, 0), 0) })
            Assert.Contains(graph.Days, day => Math.Abs(day.Point1.Jd - jd) <= Minute && day.Point1.Altitude == altitude);
    }

    /// <summary>In one line or two, as the room allows.</summary>
    [Fact]
    public void A_legend_names_all_objects_of_a_graph()
    {
        using var lists = Open(draw: true);
        var (graph, objects) = (lists.Pages.Altitude, ServiceInitializer.Instance<IObjects>()!);
        SkyObject[] shown = [.. objects.SkyObjects(SkyObjectType.DeepSpace).Where(it => Title(it).Length is 19 or 20).OrderBy(Title).Take(3)];
        graph.Legend!.Init(shown);
        foreach (var width in new[] { 1280, 1100, 900, 760, 640, 560, 500 })
        {
            lists.Stage.Resize(width, 900);
            lists.Stage.Step(10);
            graph.Height(graph.Size(true).X);
            lists.Stage.Step(2);
            var items = new List<LegendItem>();
            graph.Legend.SceneObject.All(items);
            Assert.Equal(shown.Select(Title), items.OrderBy(it => -it.PixelPosition.Y).ThenBy(it => it.PixelPosition.X).Select(it => it.Label.DisplayString));
            var lines = items.Select(it => it.PixelPosition.Y).Distinct().Count();
            if (width is 1280 or 500)
            {
                lists.Save($"legend-{width}");
                Assert.Equal(width == 500 ? 2 : 1, lines);
            }
            foreach (var item in items)
                Assert.True(Math.Abs(item.PixelPosition.X - graph.PixelPosition.X) + (item.PixelSize.X / 2) <= graph.PixelSize.X / 2, $"{item.Label.Text} is cut at {width}");
        }

        static string Title(SkyObject it) => ServiceInitializer.Instance<ISkyObjectsInfoProvider>().GetTitle(it)!;
    }

    [Theory]
    [InlineData(63.43, 10.4, 6, 21)]
    [InlineData(69.65, 18.96, 12, 21)]
    public void A_night_without_darkness_and_a_noon_without_sun_are_half_light(double latitude, double longitude, int month, int day)
    {
        using var lists = new ListStage(utc: new(2025, month, day, 11, 0, 0, DateTimeKind.Utc));
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(latitude, longitude, 0, "Europe/Oslo", Location.Type.User);
        lists.Pages.Show(4);
        lists.Pages.Altitude.ChangeMode(GraphProviderType.Altitude);
        lists.Stage.Step(5);
        Assert.Contains(Altitude(lists).Days, it => Math.Abs(it.Point1.Altitude + 3.1) < 0.6);
    }

    /// <summary>There they neither rise nor sink. A planet still does, by its own way among them.</summary>
    [Fact]
    public void Seen_from_a_pole_no_star_has_a_highest_moment()
    {
        using var lists = Open();
        var (sky, objects) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<IObjects>());
        foreach (var (latitude, expected) in new[] { (90, 0), (89, 2) })
        {
            sky.LocationProvider.CurrentLocation = new(latitude, 0, 0);
            lists.Stage.Step(3);
            Assert.All(objects.SkyObjects(SkyObjectType.Constellation).Where(it => it.GetCorrectedAltitude(lists.Now.Jd, sky.Navigator) > 5).Take(20), star =>
            {
                var appearances = new ObjectEventsTimeItemInfoProvider(star, sky.Navigator).CalcAppearances(lists.Now.Jd, lists.Now.Jd + 1.99);
                Assert.Equal(expected, appearances.Count(static it => it.Max > 0));
            });
        }
    }

    /// <summary>A figure's bright stars pass below the pole one after the other, so that it climbs a little there and sinks again.</summary>
    [Fact]
    public void A_figure_that_never_sets_is_highest_once_a_day()
    {
        using var lists = Open();
        var (sky, objects) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<IObjects>());
        foreach (var latitude in new[] { 64.1, 52, -52 })
        {
            sky.LocationProvider.CurrentLocation = new(latitude, 0, 0);
            lists.Stage.Step(3);
            Assert.All(objects.SkyObjects(SkyObjectType.Constellation), figure =>
            {
                var passes = new ObjectEventsTimeItemInfoProvider(figure, sky.Navigator).CalcAppearances(lists.Now.Jd, lists.Now.Jd + 3);
                var highest = passes.Where(static it => it.Max > 0).Select(static it => it.Max).ToList();
                if (passes.TrueForAll(static it => it.Rise == 0 && it.Set == 0))
                    Assert.All(highest.Zip(highest.Skip(1)), static pair => Assert.Equal(0.997, pair.Second - pair.First, 0.05));
            });
        }
    }

    /// <summary>Whatever moves the graph, or its window.</summary>
    [Fact]
    public void Lines_marks_and_light_stand_at_their_hours_in_every_frame()
    {
        using var lists = Open();
        var (graph, time) = (lists.Pages.Altitude.Graph, lists.Pages.TimeMachine.TimeProvider!);
        var middle = ListStage.Middle(graph);
        var before = time.Jd;
        lists.Stage.Drag(middle, middle + new Vector2(200, 0), 0.3);
        for (var i = 0; i < 60; i++)
        {
            lists.Stage.Step();
            Check();
        }
        Assert.InRange(time.Jd, before - (1.5 * 230 / graph.PixelSize.X), before - (1.5 * 190 / graph.PixelSize.X));
        before = time.Jd;
        graph.OnMove(middle, new(graph.PixelSize.X / 3, 0));
        Assert.Equal(before - 0.5, time.Jd, 1e-6);
        for (var i = 0; i < 40; i++)
        {
            lists.Stage.Resize(1280 - (i * 7), 800);
            lists.Stage.Step();
            Check();
        }
        for (var i = 0; i < 40; i++)
        {
            time.Jd += 0.011;
            lists.Stage.Step();
            Check();
        }

        void Check()
        {
            var provider = Altitude(lists);
            var (left, width) = (graph.PixelPosition.X - (graph.PixelSize.X / 2), graph.PixelSize.X);
            double X(double jd) => left + (width * (0.5 + ((jd - time.Jd) / 1.5)));
            foreach (var line in graph.HorizontalGridControl.SceneObject.Children.Select(child => child.Get<GraphGridItem>()).OfType<GraphGridItem>())
                if (line.FinalAlpha > 0)
                {
                    Assert.Equal(X(line.Jd), line.PixelPosition.X, 1.0);
                    Assert.Equal(0, new AstroDate(line.Jd, time.TimeZone).Hour % 2);
                }
            foreach (var mark in Marks(lists.Pages.Altitude))
                if (mark.FinalAlpha > 0)
                    Assert.Equal(X(mark.Jd), mark.PixelPosition.X, 1.0);
            foreach (var day in provider.Days)
                if (day.FinalAlpha > 0)
                    Assert.Equal(Math.Max(X(day.Point0.Jd), left), day.PixelPosition.X - (day.PixelSize.X / 2), 1.0);
        }
    }

    [Fact]
    public void A_click_on_an_hour_brings_it_to_the_middle()
    {
        using var lists = Open();
        var time = lists.Pages.TimeMachine.TimeProvider!;
        var mark = Marks(lists.Pages.Altitude).First(it => Math.Abs(it.Jd - At(13, 0, 30)) < Minute);
        lists.Click(mark.Label!);
        Assert.True(lists.Pages.Altitude.Graph.IsSliding);
        lists.Stage.Step(60);
        Assert.Equal(mark.Jd, time.Jd, 1e-8);
        Assert.False(lists.Pages.Altitude.Graph.IsSliding);

        // Somebody else's change ends a slide.
        lists.Pages.Altitude.Graph.AnimateSlide(time.Jd, time.Jd + 1);
        lists.Stage.Step(3);
        time.Jd = At(14, 0, 0);
        lists.Stage.Step(60);
        Assert.Equal(At(14, 0, 0), time.Jd, 1e-8);
    }

    [Fact]
    public void While_the_time_races_a_notice_takes_the_place_of_the_grid()
    {
        using var lists = Open();
        var graph = lists.Pages.Altitude;
        lists.Pages.TimeMachine.SelectedMode = "day";
        var scale = ListStage.Middle(lists.Pages.TimeMachine.TimeSpinner);
        lists.Stage.Drag(scale, scale + new Vector2(200, 0), 0.08);
        lists.Stage.Step();
        Assert.True(graph.WarningText!.SceneObject.Active);
        Assert.False(graph.Graph.HorizontalGridControl.SceneObject.Active);
        Assert.True(graph.Graph.LineGridControl.SceneObject.Active);
        lists.Pages.TimeMachine.Stop();
        lists.Stage.Step(30);
        Assert.False(graph.WarningText.SceneObject.Active);
        Assert.True(graph.Graph.HorizontalGridControl.SceneObject.Active);
    }

    [Fact]
    public void Mars_is_brightest_on_the_15th_of_January()
    {
        using var lists = Open();
        var mark = Assert.Single(Marks(lists.Pages.Magnitude), it => it.FinalAlpha > 0);
        Assert.Equal("Jan 15, 2025", AstroDateFormatter.FormatDate(new(mark.Jd, AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Medium));

        // Read as a user does it: between the lines with their figures.
        var graph = lists.Pages.Magnitude.Graph;
        var lines = graph.VerticalGridControl.SceneObject.Children.Select(child => child.Get<GraphGridItem>()!)
            .Select(line => (line.PixelPosition.Y, Value: double.Parse(line.Label.Text, FormatUtils.Numbers)))
            .OrderBy(line => line.Y).ToList();
        var dot = graph.LineGridControl.SceneObject.Children.Select(child => child.Get<Sprite>()).OfType<Sprite>().Single();
        var share = (dot.PixelPosition.Y - lines[0].Y) / (lines[^1].Y - lines[0].Y);
        Assert.Equal(-1.4, double.Lerp(lines[0].Value, lines[^1].Value, share), 0.05);

        // That isn't its highest moment, and no reminder of it says so.
        string? name = null;
        ((GraphProviderBase)graph.Provider!).JdLongPressed = (jd, type) => name = ReminderTexts.DefaultName(
            new(null, new(jd, lists.Now), ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Planet, 4), type));
        var date = ListStage.Middle(mark.Label!);
        lists.Stage.Drag(date, date, 1.7);
        Assert.Equal("Mars", name);
    }

    /// <summary>In November 2026 Mercury passes before the Sun, Venus does so in October: both are nearly dark then.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_curve_stays_in_its_frame_and_has_no_needles(int planet)
    {
        using var lists = new ListStage(draw: true, utc: new(2026, 10, 20, 20, 0, 0, DateTimeKind.Utc));
        lists.Pages.Show(4);
        lists.Pages.Magnitude.Init(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, planet));
        lists.Stage.Step(10);
        lists.Save($"magnitude-{planet}");
        var curve = (GraphObjectMagnitude)((GraphProviderBase)lists.Pages.Magnitude.Graph.Provider!).MainTrajectoryObject!;
        var from = lists.Now.Jd - 90;
        var heights = Enumerable.Range(0, 180 * 12).Select(i => curve.ValueY(from + (i / 12.0)) / curve.GraphSize.Y).ToList();
        Assert.All(heights, it => Assert.InRange(it, -0.501, 0.5));

        // From day to day the slope changes little, but for Mercury's fall.
        if (planet == 2)
            Assert.All(Enumerable.Range(12, heights.Count - 24), i => Assert.InRange(heights[i - 12] + heights[i + 12] - (2 * heights[i]), -0.05, 0.05));
    }

    /// <summary>Its lines stand a quarter of an hour apart.</summary>
    [Fact]
    public void The_graph_of_a_satellite_names_midnight_once()
    {
        using var lists = new ListStage(utc: new(2026, 11, 25, 0, 10, 0, DateTimeKind.Utc));
        lists.Pages.Show(4);
        lists.Pages.Altitude.Init(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Satellite, 25544));
        lists.Stage.Step(5);
        var labels = lists.Pages.Altitude.Graph.HorizontalGridControl.SceneObject.Children.Select(child => child.Get<GraphGridItem>())
            .OfType<GraphGridItem>().Where(it => it.Label.SceneObject.Active).Select(it => it.Label.Text).ToList();
        Assert.Single(labels, "Nov 25");
        Assert.Contains("0:30", labels);
    }

    [Fact]
    public void The_scale_holds_all_magnitudes()
    {
        var (step, min, max) = GraphProviderMagnitude.Scale(-1.234, 0.5);
        Assert.Equal((0.44, -1.45, 0.53), (Math.Round(step, 6), Math.Round(min, 6), Math.Round(max, 6)));
    }

    [Theory]
    [InlineData("UTC", "2025-01-12T13:20", 1, "2025-01-12T16:00")]
    [InlineData("UTC", "2025-01-12T13:20", -1, "2025-01-12T10:00")]
    [InlineData("UTC", "2025-01-12T14:00", 1, "2025-01-12T16:00")]
    [InlineData("Asia/Kathmandu", "2025-01-12T13:20", 1, "2025-01-12T16:00")]
    [InlineData("Europe/Berlin", "2025-03-30T00:00", 1, "2025-03-30T02:00")]
    [InlineData("Europe/Berlin", "2025-10-26T02:00", 1, "2025-10-26T04:00")]
    public void Lines_stand_at_even_hours_of_the_clock(string zone, string from, int direction, string expected)
    {
        using var lists = Open();
        var there = new Location(0, 0, 0, zone, Location.Type.User);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = there;
        var time = ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.TimeZone;
        Assert.Equal(Jd(expected), Altitude(lists).GetNextHorizontalItemJd(Jd(from), time, direction), 1e-6);

        double Jd(string text)
        {
            var at = DateTime.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
            return new AstroDate(at.Year, at.Month, at.Day, at.Hour, at.Minute, 0, time).Jd;
        }
    }

    /// <summary>Single precision would throw them apart: after four centuries, and where a day has sixteen turns.</summary>
    [Theory]
    [InlineData(SkyObjectType.Planet, 5, 1600)]
    [InlineData(SkyObjectType.Satellite, 25544, 2026)]
    public void The_dot_sits_on_the_curve(SkyObjectType type, int id, int year)
    {
        using var lists = new ListStage(draw: true, utc: new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc));
        lists.Pages.Show(4);
        var container = lists.Pages.Altitude;
        if (year != 2026)
            lists.Pages.TimeMachine.TimeProvider!.Jd = new AstroDate(year, 3, 4, 5, 6, 7, AstronomyTimeZoneInfo.Utc).Jd;
        container.Init(ServiceInitializer.Instance<IObjects>()!.SkyObject(type, id));
        container.ChangeMode(GraphProviderType.Altitude);
        lists.Stage.Step(5);
        lists.Pages.TimeMachine.TimeProvider!.Jd += 0.001;
        lists.Stage.Step(3);
        lists.Save($"graph-{id}");

        // Without dot and line only the curve is left in the middle.
        var dot = container.Graph.LineGridControl.SceneObject.Children.Select(child => child.Get<Sprite>()).OfType<Sprite>().Single();
        var place = ListStage.Middle(dot);
        dot.SceneObject.Active = false;
        container.Graph.SceneObject.Find("moment")!.Active = false;
        lists.Stage.Step(2);
        using var picture = lists.Stage.Picture();
        var brightest = Enumerable.Range((int)place.Y - 20, 40).MaxBy(y => picture.Sample(new(place.X / picture.Width, (y + 0.5f) / picture.Height)).G);
        Assert.Equal(place.Y, brightest + 0.5, 1.6);
    }

    /// <summary>Sizes, kinds and objects leave nothing behind, not even an ear at the clock.</summary>
    [Fact]
    public void A_graph_gives_back_what_it_took()
    {
        using var lists = Open();
        var after = new List<(int Objects, int Textures)>();
        for (var i = 0; i < 60; i++)
        {
            lists.Stage.Resize(1000 + (i % 2 * 280), 800);
            lists.Pages.Altitude.ChangeMode(i % 4 == 0 ? GraphProviderType.Magnitude : GraphProviderType.Altitude);
            lists.Stage.Step(3);
            if (i % 4 == 3)
            {
                var all = new List<Component>();
                lists.Pages.SceneObject.All(all);
                after.Add((all.Count, Texture.Living));
            }
        }
        Assert.Single(after.Skip(1).Distinct());
    }

    private static ListStage Open(bool draw = false)
    {
        var lists = new ListStage(draw: draw);
        lists.Pages.Show(4);
        lists.Stage.Step(5);
        return lists;
    }

    private static GraphProviderAltitude Altitude(ListStage lists) => (GraphProviderAltitude)lists.Pages.Altitude.Graph.Provider!;

    private static IEnumerable<EventTimeItem> Marks(GraphContainer graph) =>
        graph.Graph.HorizontalGridControl.SceneObject.Children.Where(child => child.Active)
            .Select(child => child.Get<EventTimeItem>()).OfType<EventTimeItem>();

    private static double At(int day, int hour, int minute) => new AstroDate(2025, 1, day, hour, minute, 0, AstronomyTimeZoneInfo.Utc).Jd;
}
