using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Curves of the Sun, the Moon and Mars over Greenwich, against almanacs.</summary>
public sealed class CurveTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    private const int Sun = 0, Earth = 3, Mars = 4, Neptune = 8, Moon = 31;

    public void Dispose() => shared.End();

    [Fact]
    public void The_Sun_draws_a_slim_eight_in_a_year()
    {
        var sky = Open("2027-01-12 12:00");
        var year = Whole(sky, SkyCurveType.Analemma, Sun);
        Assert.Equal(365, year.Count);
        Check(year.MinBy(it => it.Altitude), "12-22", 180, 15.1, 2);
        Check(year.MaxBy(it => it.Altitude), "06-21", 180, 62.0, 2);
        Check(year.MinBy(it => it.Azimuth), "02-16", 176.2, null);
        Check(year.MaxBy(it => it.Azimuth), "10-29", 184.4, null);

        // Where both halves have the same azimuth: in the middle of April and at the end of August.
        var crossing = year.Where(it => it.Date.Month is 4).SelectMany(spring => year.Where(it => it.Date.Month is 8 or 9).Select(autumn => (spring, autumn)))
            .MinBy(pair => Math.Pow(pair.spring.Altitude - pair.autumn.Altitude, 2) + Math.Pow(pair.spring.Azimuth - pair.autumn.Azimuth, 2));
        Assert.Equal(47.5, crossing.spring.Altitude, 0.25);
        Assert.Equal(47.5, crossing.autumn.Altitude, 0.25);

        static void Check(Point point, string day, double azimuth, double? altitude, double azimuthTolerance = 0.1)
        {
            var expected = DateTime.ParseExact("2027-" + day, "yyyy-MM-dd", CultureInfo.InvariantCulture).DayOfYear;
            Assert.InRange(new DateTime(2027, point.Date.Month, point.Date.Day).DayOfYear, expected - 2, expected + 2);
            Assert.Equal(azimuth, point.Azimuth, azimuthTolerance);
            if (altitude != null)
                Assert.Equal(altitude.Value, point.Altitude, 0.1);
        }
    }

    [Fact]
    public void The_Moon_draws_an_S_in_a_month()
    {
        var sky = Open("2027-01-15 21:00");
        var month = Whole(sky, SkyCurveType.MoonSCurve, Moon);
        Assert.Equal(27, month.Count);
        Check(month[0], 15, 243.9, 35.9);
        Check(month.First(it => it.Date.Day == 23), 23, 206.0, 54.1);
        Assert.Equal((2, 2), (month.MinBy(it => it.Altitude).Date.Month, month.MinBy(it => it.Altitude).Date.Day));
        Assert.Equal(9.9, month.Min(it => it.Altitude), 0.1);

        static void Check(Point point, int day, double azimuth, double altitude)
        {
            Assert.Equal(day, point.Date.Day);
            Assert.Equal(azimuth, point.Azimuth, 0.1);
            Assert.Equal(altitude, point.Altitude, 0.1);
        }
    }

    [Fact]
    public void Mars_turns_back_and_forward_among_the_stars()
    {
        var sky = Open("2026-10-01 12:00");
        var calculator = Prepared(sky, SkyCurveType.RaDec, Mars, PointFrequency.High);
        var way = calculator.CalculateTimes(sky.Time.Jd, 100_000)
            .Select(it => (Date: new AstroDate(it.Jd, AstronomyTimeZoneInfo.Utc), At: SkyUtils.WorldToRaDec(it.FixedPosition))).ToList();
        var turns = Enumerable.Range(1, 300).Where(i => Math.Sign(way[i].At.X - way[i - 1].At.X) != Math.Sign(way[i + 1].At.X - way[i].At.X)).ToList();
        Assert.Equal(2, turns.Count);
        Check(way[turns[0]], new(2027, 1, 11), 10 + (52 / 60.0), 11.2);
        Check(way[turns[1]], new(2027, 4, 2), 9 + (36 / 60.0), 17.6);

        static void Check((AstroDate Date, Vector2 At) turn, DateTime day, double hours, double declination)
        {
            Assert.InRange(new DateTime(turn.Date.Year, turn.Date.Month, turn.Date.Day), day.AddDays(-1), day.AddDays(1));
            Assert.Equal(hours, turn.At.X, 0.02);
            Assert.Equal(declination, turn.At.Y, 0.1);
        }
    }

    /// <summary>Whoever finds the Earth by its name stands on it.</summary>
    [Fact]
    public void The_Earth_has_no_way_over_its_own_sky()
    {
        var (sky, curves) = (Open("2027-01-15 21:00"), new SkyCurveFactory());
        Assert.Empty(curves.SupportedCurves(sky.Planet(Earth)));
        Assert.NotEmpty(curves.SupportedCurves(sky.Planet(Mars)));
    }

    [Fact]
    public void The_way_of_a_day_begins_where_the_body_rises()
    {
        var sky = Open("2027-01-15 21:00");
        var day = Whole(sky, SkyCurveType.DayPass, Moon);
        Assert.InRange(day[0].Date.Jd, Jd("2027-01-15 10:25"), Jd("2027-01-15 10:29"));
        Assert.InRange(day[0].Azimuth, 60, 90);
        Assert.InRange(day.First(it => it.Date.Jd > Jd("2027-01-15 20:00") && it.Altitude < -0.6).Date.Jd, Jd("2027-01-16 01:14"), Jd("2027-01-16 01:22"));
    }

    /// <summary>Its disc fills the window, which it crosses in a quarter of a second: of a whole day there would be hundreds of thousands.</summary>
    [Fact]
    public void Close_by_the_way_of_a_day_has_the_part_around_the_clock()
    {
        var sky = Open("2027-01-15 21:00");
        sky.Viewer.UniversalFieldOfView = 0.001f;
        var places = Prepared(sky, SkyCurveType.DayPass, Neptune, PointFrequency.High).CalculateTimes(sky.Time.Jd, int.MaxValue);
        Assert.InRange(places.Count, 1000, 10_000);
        Assert.InRange(sky.Time.Jd, places[0].Jd + (1 / 1440.0), places[^1].Jd - (1 / 1440.0));
    }

    /// <summary>At night the Sun's way through the year stands in the sky, though the Sun doesn't. Neptune's short one has set with it.</summary>
    [Theory]
    [InlineData(SkyCurveType.Analemma, Sun, SkyCurveState.NotVisible)]
    [InlineData(SkyCurveType.DayPass, Sun, SkyCurveState.Ready)]
    [InlineData(SkyCurveType.RaDec, Sun, SkyCurveState.Ready)]
    [InlineData(SkyCurveType.RaDec, Neptune, SkyCurveState.NotVisible)]
    public void A_curve_is_hidden_where_it_stands_below_the_horizon(SkyCurveType type, int body, SkyCurveState expected)
    {
        var sky = Open("2027-01-15 03:00");
        var calculator = Prepared(sky, type, body, PointFrequency.Medium);
        calculator.CalculateVisibleTimes(sky.Time.Jd, skipCurrent: true);
        Assert.Equal(expected, calculator.UpdateState(sky.Time.Jd, showOnlyAboveHorizon: true));
    }

    /// <summary>A Sun that is 20 pixels wide has copies 100, 60 or 24 pixels apart.</summary>
    [Theory]
    [InlineData(PointFrequency.Low, 5, 0)]
    [InlineData(PointFrequency.Medium, 3, 0)]
    [InlineData(PointFrequency.High, 1, 4)]
    public void Copies_keep_their_distance(PointFrequency frequency, double sizes, double pixels)
    {
        var sky = Open("2027-01-12 12:00");
        sky.Look(180, 38);
        sky.Viewer.UniversalFieldOfView = 40;
        sky.Stage.Step(2);
        var size = sky.Viewer.PixelSize(sky.Planet(Sun), sky.Time.Jd);
        var copies = Prepared(sky, SkyCurveType.Analemma, Sun, frequency).CalculateVisibleTimes(sky.Time.Jd, skipCurrent: true)
            .Select(it => (it.Jd, At: sky.Viewer.WorldToScreenCenteredPoint(it.Position - sky.Viewer.Position))).ToList();
        Assert.True(copies.Count > 5);
        for (var i = 0; i < copies.Count; i++)
        {
            Assert.Equal(Math.Round(copies[i].Jd - sky.Time.Jd), copies[i].Jd - sky.Time.Jd, 1e-6);

            // The picture stretches towards its edges.
            for (var j = 0; j < i; j++)
                Assert.True(Vector3D.Distance(copies[i].At, copies[j].At) > (j == i - 1 ? ((sizes * size) + pixels) * 0.97 : size), $"{i} and {j}");
        }
    }

    /// <summary>In the narrow ends of the eight there is room for one copy: it is that of the solstice.</summary>
    [Theory]
    [InlineData("2027-03-01 12:00", PointFrequency.Low)]
    [InlineData("2027-03-01 12:00", PointFrequency.Medium)]
    [InlineData("2027-04-12 09:00", PointFrequency.Medium)]
    [InlineData("2027-10-25 15:00", PointFrequency.High)]
    public void The_longest_and_the_shortest_day_have_their_copies(string date, PointFrequency frequency)
    {
        var sky = Open(date);
        sky.Look(180, 38);
        sky.Viewer.UniversalFieldOfView = 100;
        sky.Stage.Step(2);
        var days = Prepared(sky, SkyCurveType.Analemma, Sun, frequency).CalculateVisibleTimes(sky.Time.Jd, skipCurrent: false)
            .Select(static it => new AstroDate(it.Jd, AstronomyTimeZoneInfo.Utc)).ToList();
        Assert.Contains(days, static day => day.Month == 6 && day.Day is >= 18 and <= 24);
        Assert.Contains(days, static day => day.Month == 12 && day.Day is >= 18 and <= 25);
    }

    [Fact]
    public void A_tap_on_a_copy_or_its_date_sets_the_clock()
    {
        var sky = Open("2027-01-12 12:00");
        sky.Look(180, 38);
        sky.Viewer.UniversalFieldOfView = 100;
        sky.Stage.Step(2);
        var curves = ServiceInitializer.Instance<ISkyCurveManager>()!;
        var states = new List<SkyCurveState>();
        curves.StateChanged += (_, _, state) => states.Add(state);
        curves.Draw(SkyCurveType.Analemma, sky.Planet(Sun));
        sky.Stage.Step(60);
        Assert.Equal([SkyCurveState.Redrawing, SkyCurveState.Ready], states);

        var marks = new List<CurveTimePoint>();
        SceneObject.FindAll(marks);
        marks.RemoveAll(static it => !it.Visibility);
        Assert.InRange(marks.Count, 8, 40);
        Assert.DoesNotContain(marks, one => marks.Any(other => other != one && one.Intersects(other)));
        var (mark, before, first) = (marks[^1], sky.Time.Jd, sky.OnScreen(sky.Planet(Sun)));
        Assert.True(curves.HitTest(mark.CaptionPosition + (new Vector2(Screen.Width, Screen.Height) / 2)));
        sky.Stage.Step(2);
        Assert.Equal(mark.JD, sky.Time.Jd, 1e-6);
        Assert.True(Math.Abs(sky.Time.Jd - before) > 0.9);

        // A copy stands where the Sun was.
        Assert.Equal(SkyCurveState.Ready, curves.State);
        Assert.True(curves.HitTest(Corner(first)));
        sky.Stage.Step(2);
        Assert.Equal(before, sky.Time.Jd, 1e-6);
        curves.Draw(SkyCurveType.MoonSCurve, sky.Planet(Sun));
        Assert.Equal((SkyCurveState.None, null), (curves.State, curves.Curve));

        static Vector2 Corner(Vector3D place) => new((float)place.X + (Screen.Width / 2f), (float)place.Y + (Screen.Height / 2f));
    }

    /// <summary>In the west, where the way of Mars or Jupiter over a year crosses the horizon.</summary>
    /// <remarks>The sky of a photo has it anew, and only for some frames.</remarks>
    [Theory]
    [InlineData(4, 4)]
    [InlineData(5, 18)]
    public void No_date_stands_in_a_letter_of_the_horizon(int body, int hours)
    {
        var sky = Open("2026-12-25 18:00");
        var (letters, rooms, marks) = (SceneObject.FindAny<WorldSideLabels>()!, new List<(Vector2 Middle, Vector2 Half)>(), new List<CurveTimePoint>());
        sky.Core.TimeProvider.Jd += hours / 24.0;
        sky.Viewer.UniversalFieldOfView = 70;
        sky.Stage.Step(2);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = sky.Selected = sky.Planet(body);
        ServiceInitializer.Instance<ISkyCurveManager>()!.Draw(SkyCurveType.RaDec, sky.Planet(body));
        sky.Look(270, 5);
        sky.Stage.Step(45);
        LookAtDates();
        using (new PhotoSky(MetadataConstructor.CreateMetadata(), Screen.Width, Screen.Height))
        {
            sky.Stage.Step(12);
            LookAtDates();
        }

        void LookAtDates()
        {
            rooms.Clear();
            letters.FindRooms(rooms);
            SceneObject.FindAll(marks);
            marks.RemoveAll(static it => !it.Visibility || it.ScreenPos.Z <= 0);
            Assert.InRange(marks.Count, 5, 60);
            Assert.DoesNotContain(marks, mark => rooms.Exists(room => mark.Covers(room.Middle, room.Half)));
        }
    }

    [Fact]
    public void A_jump_of_the_clock_away_from_a_curve_leaves_none_of_its_dates_behind()
    {
        const string Eclipse = "2028-12-31 16:52";
        var sky = Open(Eclipse);
        sky.Viewer.UniversalFieldOfView = 90;
        Assert.Equal(0, DatesAt(Eclipse));
        ServiceInitializer.Instance<ISkyCurveManager>()!.Draw(SkyCurveType.Analemma, sky.Planet(Moon));
        Assert.InRange(DatesAt(Eclipse), 5, 40);

        // The Moon stands high in the south then, far from its curve.
        Assert.Equal(0, DatesAt("2027-02-17 19:04"));
        Assert.InRange(DatesAt(Eclipse), 5, 40);

        int DatesAt(string moment)
        {
            // The view turns with the ground, and lies on the Moon in the first frame.
            var (jd, navigator) = (Jd(moment), sky.Core.Navigator);
            var place = navigator.LookRotation(jd).Inverse() * sky.Planet(Moon).GetDirection(sky.Viewer, jd, navigator);
            sky.Viewer.LookAt(navigator.LookRotation(sky.Time.Jd) * place);
            sky.Core.TimeProvider.Jd = jd;
            sky.Stage.Step(60);
            var marks = new List<CurveTimePoint>();
            SceneObject.FindAll(marks);
            return marks.Count(static it => it is { VisibilityAlpha: > 0, ScreenPos.Z: > 0 }
                && Math.Abs(it.ScreenPos.X) < Screen.Width / 2.0 && Math.Abs(it.ScreenPos.Y) < Screen.Height / 2.0);
        }
    }

    [Fact]
    public void Over_a_live_picture_a_curve_stands_alone_and_the_settings_come_back()
    {
        PathManagerTune.Init();
        var reality = new Reality();
        var sky = shared.Begin(Jd("2027-01-12 12:00"), services: () => ServiceInitializer.RegisterInstance<IRealityPlaneState>(reality));
        var (curves, settings) = (ServiceInitializer.Instance<ISkyCurveManager>()!, sky.Settings);
        var usual = Shown();
        reality.Open(true);
        Assert.Equal(usual, Shown());
        curves.Draw(SkyCurveType.Analemma, sky.Planet(Sun));
        Assert.Equal((false, false, TrajectoryVisibility.Off), Shown());
        curves.Draw(SkyCurveType.DayPass, sky.Planet(Sun));
        curves.ResetCurve();
        Assert.Equal(usual, Shown());

        curves.Draw(SkyCurveType.Analemma, sky.Planet(Sun));
        reality.Open(false);
        Assert.Equal(usual, Shown());

        // What is stored is the user's own all the time.
        reality.Open(true);
        Assert.Equal(usual.Horizon, new AppSettings().Horizon.Value);

        (bool Horizon, bool Points, TrajectoryVisibility Paths) Shown() =>
            (settings.Horizon.Value, settings.CardinalPoints.Value, settings.TrajectoryVisible.Value);
    }

    /// <summary>Its orbit of three years comes back to the same stars again and again.</summary>
    [Fact]
    public void A_comet_too_faint_for_copies_has_a_line_with_the_dates_of_its_next_months()
    {
        var sky = Open("2026-12-28 18:00");
        var comet = sky.Objects.SkyObjects(SkyObjectType.Comet).OfType<SolarObject>().First(static it => it.Name == "2P/Encke");
        sky.Selected = comet;
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Viewer.LookAt(comet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        sky.Stage.Step(2);
        ServiceInitializer.Instance<ISkyCurveManager>()!.Draw(SkyCurveType.RaDec, comet);
        sky.Stage.Step(30);
        Assert.True(SceneObject.FindAny<SkyCurveLineMesh>() is { IsRunning: true });
        Assert.Null(SceneObject.FindAny<SkyCurveSolarSceneObject>());
        var marks = new List<CurveTimePoint>();
        SceneObject.FindAll(marks);
        Assert.InRange(marks.Count(it => it.JD < sky.Time.Jd + 31), 2, 10);
        Assert.All(marks, it => Assert.True(it.JD < sky.Time.Jd + 400, it.SceneObject.Name));
    }

    /// <summary>For people to look at, and for frames that fail.</summary>
    [Theory]
    [InlineData("sun", "2027-01-12 12:00", 0, SkyCurveType.Analemma, 180, 38, 100)]
    [InlineData("moon-s", "2027-01-15 21:00", 31, SkyCurveType.MoonSCurve, 203, 34, 100)]
    [InlineData("moon-day", "2027-01-15 21:00", 31, SkyCurveType.DayPass, 203, 34, 100)]
    [InlineData("moon-high", "2027-01-19 23:00", 31, SkyCurveType.DayPass, 225, 58, 60)]
    [InlineData("mars", "2026-10-01 12:00", 4, SkyCurveType.RaDec, 250, 20, 60)]
    public void Curves_are_drawn(string name, string date, int body, SkyCurveType type, double azimuth, double altitude, float field)
    {
        var sky = Open(date, draw: true);
        new SceneObject("photo").Add<CalendarMoonPhoto>(ServiceInitializer.RegisterInstance);
        sky.Settings.CurveShowLine.Value = true;
        if (name == "moon-high")
            (sky.Settings.CurvePointFrequency.Value, sky.Settings.CurveShowLine.Value) = (PointFrequency.High, false);
        sky.Look(azimuth, altitude);
        sky.Viewer.UniversalFieldOfView = field;
        if (type == SkyCurveType.RaDec)
        {
            var jd = Jd("2027-02-20 12:00");
            sky.Viewer.LookAt(sky.Planet(body).GetPosition(jd, sky.Core.Navigator).Normalized);
        }
        sky.Stage.Step(2);
        ServiceInitializer.Instance<ISkyCurveManager>()!.Draw(type, sky.Planet(body));
        sky.Stage.Step(50, 0.04);
        sky.Save("curve-" + name);
        var copies = new List<SkyCurveSolarSceneObject>();
        SceneObject.FindAll(copies);
        Assert.InRange(copies.Count, 8, 150);

        // Fewer and fewer have room, but none is gone for a moment.
        var counts = new List<int>();
        sky.Stage.Resize(500, 900);
        for (var i = 0; i < 40; i++)
        {
            sky.Viewer.UniversalFieldOfView = field * (1 + (i / 80f));
            sky.Stage.Step(1, 0.04);
            copies.Clear();
            SceneObject.FindAll(copies);
            counts.Add(copies.Count);
        }
        for (var i = 1; i < counts.Count - 1; i++)
            Assert.True(counts[i] >= 0.8 * Math.Min(counts[i - 1], counts[i + 1]), string.Join(' ', counts));
        sky.Save($"curve-{name}-narrow");
    }

    private sealed class Reality : IRealityPlaneState
    {
        public bool Opened { get; private set; }
        public event Action<bool>? RealityChanged;

        public void Open(bool isOpened)
        {
            Opened = isOpened;
            RealityChanged?.Invoke(isOpened);
        }
    }

    private readonly record struct Point(AstroDate Date, double Azimuth, double Altitude);

    private RunningSky Open(string date, bool draw = false)
    {
        PathManagerTune.Init();
        return shared.Begin(Jd(date), draw);
    }

    private static double Jd(string date) => AstroDate.Convert(DateTime.Parse(date, CultureInfo.InvariantCulture,
        DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    private static ISkyCurveCalculator Prepared(RunningSky sky, SkyCurveType type, int body, PointFrequency frequency)
    {
        var calculator = new SkyCurveFactory().CreateCalculator(type, sky.Planet(body))!;
        calculator.Prepare(sky.Time.Jd, frequency, AstronomyTimeZoneInfo.Utc);
        return calculator;
    }

    private static List<Point> Whole(RunningSky sky, SkyCurveType type, int body) =>
        [.. Prepared(sky, type, body, PointFrequency.High).CalculateTimes(sky.Time.Jd, 100_000).Select(static it =>
        {
            var way = it.FixedPosition.Normalized;
            return new Point(new AstroDate(it.Jd, AstronomyTimeZoneInfo.Utc),
                (double.RadiansToDegrees(Math.Atan2(way.X, way.Z)) + 360) % 360, double.RadiansToDegrees(Math.Asin(way.Y)));
        })];
}
