/*
 * Compares computed positions of Moon, Mars and Sun with published tables. The constructor
 * switches light time on and hands its navigator to the static hooks of SkyCoreBase; each test
 * then reads a table through Rows and keeps its largest error in one number. The lower bound of
 * each final range fails a test that compared no row, since the error then stays 0.
 */
using System.Globalization;
using Ostrel.Astronomy;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Two centuries over Florida as JPL has them, and thirty years of solar eclipses as seen from where they are deepest.</summary>
public sealed class PublishedPlacesTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();
    private readonly Observer _observer;
    private readonly Navigator _navigator;

    public PublishedPlacesTests()
    {
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        // Reads the field at each call, so it may be set before _navigator exists.
        SkyCoreBase.GetNavigator = () => _navigator;
        _objects.Initialize();
        _observer = new Observer(_objects.Earth!, new Location(29, -81, 10));
        _navigator = new Navigator(_observer);
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("moon", 31)]
    [InlineData("mars", 4)]
    public void Bodies_stand_within_a_hundredth_of_a_degree(string name, int id)
    {
        var body = _objects.SkyObject(SkyObjectType.Planet, id)!;
        var worst = 0.0;
        foreach (var row in Rows($"jpl/topocentric-{name}.tsv"))
        {
            var (jd, altitude) = (Jd(row[0]), Number(row[6]));
            // Nearer to the horizon the weather counts.
            if (altitude < 5)
                continue;
            var found = body.GetAltitude(jd, _navigator);
            // The remainder closes the circle: 359.99 against 0.01 gives -0.02, not 359.98. The
            // cosine turns azimuth into true width, which shrinks with altitude.
            var across = Math.IEEERemainder(body.GetAzimuth(jd, _navigator) - Number(row[5]), 360) * Math.Cos(double.DegreesToRadians(found));
            worst = Math.Max(worst, double.Hypot(across, found + Refraction.ForwardCorrection(found, 1010, 10) - altitude));
        }
        Assert.InRange(worst, 0.001, 0.01);
    }

    [Fact]
    public void In_eclipses_the_Moon_stands_before_the_Sun()
    {
        var worst = 0.0;
        foreach (var row in Rows("eclipses/solar-1990-2020.tsv"))
        {
            if (row[2] == "partial")
                continue;
            var jd = Jd(row[0] + "Z") - (Number(row[1]) / 86400);
            // The navigator works with this same observer, so the move must come before Position.
            _observer.CurrentLocation = new(Number(row[6]), Number(row[7]), 0);
            var here = _navigator.Position(jd);
            worst = Math.Max(worst, SkyUtils.Angle(_objects.Sun!.GetPosition(jd, _navigator) - here, _objects.Moon!.GetPosition(jd, _navigator) - here) * 3600);
        }
        // The places are given to a tenth of a degree.
        Assert.InRange(worst, 0.1, 15);
    }

    /// <summary>
    /// Comments go first, so that Skip drops the header. An empty line would throw at line[0].
    /// </summary>
    private static IEnumerable<string[]> Rows(string table) =>
        ReferenceData.ReadLines(table).Where(line => line[0] != '#').Skip(1).Select(line => line.Split('\t'));
    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    private static double Jd(string date) => AstroDate.Convert(DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal))!.Value.Jd;
}
