using System.Globalization;
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What somebody sees first, at any place and hour and in any window.</summary>
public sealed class FirstViewTests : IClassFixture<FirstViewTests.Sky>
{
    // Degrees across the longer side, at which an open view rests.
    private static readonly int[] _fields = [60, 90];

    private readonly RunningSky _sky;

    public FirstViewTests(Sky shared) => _sky = shared.Running;

    /// <summary>Universal time. In July, Scorpius is too low for Berlin, and right overhead in Sydney.</summary>
    [Theory]
    [InlineData("2026-12-25 22:00", 38.72, -9.14, "Ori")]
    [InlineData("2026-12-25 20:00", 52.52, 13.4, "Ori")]
    [InlineData("2026-12-25 12:00", -33.87, 151.21, "Ori")]
    [InlineData("2026-07-01 22:00", 52.52, 13.4, "UMa")]
    [InlineData("2026-07-01 12:00", -33.87, 151.21, "Cru")]
    [InlineData("2026-12-25 20:00", 90, 0, null)]
    public void By_night_it_is_the_brightest_figure_that_people_know_and_all_of_it(string moment, double latitude, double longitude, string? expected)
    {
        foreach (var (width, height) in new[] { (1280, 800), (500, 900), (800, 600), (1920, 1080) })
        {
            Begin(moment, latitude, longitude, width, height);
            var figures = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(it => it.IsRegular).ToList();
            var chosen = figures.MaxBy(it => Vector3D.Dot(it.Direction, _sky.Viewer.Forward))!;
            Assert.Equal(expected ?? chosen.Name, chosen.Name);
            foreach (var star in chosen.StarIds!)
                AssertInside(_sky.Objects.SkyObject(SkyObjectType.Star, star)!, width, height);
        }
    }

    /// <summary>At noon in June nobody begins with an empty field: a Sun that is too high for the horizon is shown without. So is the Moon over New York, in a
    /// dusk without stars.</summary>
    [Theory]
    [InlineData("2026-06-10 12:30", 38.72, -9.14)]
    [InlineData("2027-06-21 12:00", 51.5, -0.12)]
    [InlineData("2027-04-15 03:00", 35.7, 139.7)]
    [InlineData("2027-12-21 15:00", -23.55, -46.63)]
    [InlineData("2027-12-14 15:00", -23.55, -46.63)]
    [InlineData("2027-06-21 06:00", 51.5, -0.12)]
    [InlineData("2027-01-15 22:30", 40.71, -74, "Moon")]
    public void By_day_it_is_the_Sun_and_in_dusk_the_Moon(string moment, double latitude, double longitude, string light = "Sun")
    {
        foreach (var (width, height) in new[] { (1280, 800), (500, 900), (800, 600), (1920, 1080) })
        {
            Begin(moment, latitude, longitude, width, height);
            AssertInside(_sky.Objects.SolarObjects().First(one => one.Name == light), width, height);
        }
    }

    /// <summary>Over Lisbon: the Moon with Mars and Jupiter before sunrise, and the low Sun of winter.</summary>
    [Theory]
    [InlineData("2026-12-28 07:15", 225, 270, "Moon", "Mars", "Jupiter")]
    [InlineData("2026-12-28 13:00", 150, 210, "Sun")]
    public void Without_stars_it_is_what_stands_over_the_horizon(string moment, double from, double to, params string[] seen)
    {
        foreach (var (width, height) in new[] { (1280, 800), (500, 900), (800, 600), (1920, 1080) })
        {
            Begin(moment, 38.72, -9.14, width, height);
            foreach (var name in seen)
                AssertInside(_sky.Objects.SolarObjects().First(one => one.Name == name), width, height);

            // The horizon stands in the lower half, and one of its eight letters is in view.
            var toView = _sky.Viewer.Rotation.Inverse() * _sky.Core.Navigator.LookRotation(_sky.Time.Jd);
            var letters = Enumerable.Range(0, 8).Select(i => toView * new Vector3D(Math.Sin(i * Math.PI / 4), 0, Math.Cos(i * Math.PI / 4)))
                .Where(it => it.Z > 0).Select(it => new Vector2((float)(it.X / it.Z / _sky.Viewer.Tan),
                    (float)(it.Y / it.Z / _sky.Viewer.Tan)) * height / 2).ToList();
            Assert.Contains(letters, it => Math.Abs(it.X) < (width / 2) - 10 && it.Y > 60 - (height / 2) && it.Y < 0);
            var forward = _sky.Core.Navigator.LookRotation(_sky.Time.Jd).Inverse() * _sky.Viewer.Forward;
            Assert.InRange((double.RadiansToDegrees(Math.Atan2(forward.X, forward.Z)) + 360) % 360, from, to);
        }
    }

    private void Begin(string moment, double latitude, double longitude, int width, int height)
    {
        _sky.Stage.Resize(width, height);
        _sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = AstroDate.Convert(
            DateTime.Parse(moment, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal))!.Value.Jd;
        _sky.Stage.Step(12);
        new InitialCoordinatesHelper().SetInitialCoordinates();
        _sky.Stage.Step(60);
        Assert.Contains((int)MathF.Round(_sky.Viewer.UniversalFieldOfView), _fields);
    }

    private void AssertInside(SkyObject obj, int width, int height)
    {
        var place = _sky.OnScreen(obj);
        Assert.True(place.Z > 0 && Math.Abs(place.X) < width / 2 && Math.Abs(place.Y) < height / 2,
            $"{obj.Name} at {place.X:0} {place.Y:0} in {width} x {height}");
    }

    /// <summary>One for all: each test sets place, time and window.</summary>
    public sealed class Sky : IDisposable
    {
        internal RunningSky Running { get; } = new(2461399);

        public void Dispose() => Running.Dispose();
    }
}
