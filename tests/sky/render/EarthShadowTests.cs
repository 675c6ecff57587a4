/*
 * Checks the eclipse geometry of EarthShadow.At against two lunar eclipses, without drawing a
 * picture. For four contacts of each eclipse it asks, shortly before and shortly after the
 * published time, whether a limb of the Moon is inside the umbra, and expects the two answers to
 * differ. The local function Covers does the geometry from the positions of Sun, Earth and Moon at
 * a Julian date.
 */
using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>When the Moon meets the drawn shadow, against the published contacts.</summary>
public sealed class EarthShadowTests : IDisposable
{
    /// <summary>
    /// Julian dates count days, so a minute is 1/1440 of one.
    /// </summary>
    private const double Minute = 1 / 1440.0;

    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("2018-07-27 18:24:27", "19:30:15", "21:13:12", "22:19:00", 0.5)]
    [InlineData("2025-03-14 05:09:40", "06:26:06", "07:31:26", "08:47:48", 0.7)]
    public void The_Moon_goes_through_the_shadow_on_time(string partial, string total, string totalEnds, string partialEnds, double tolerance)
    {
        var objects = new Objects();
        objects.Initialize();
        var navigator = new Navigator(new Observer(objects.Earth!, new Location(51.48, 0, 0)));
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        // Eleven characters keep the blank after the date: "2018-07-27 " + "19:30:15" can then be
        // parsed.
        var day = partial[..11];
        foreach (var (time, edge) in new[] { (partial, 1), (day + total, -1), (day + totalEnds, -1), (day + partialEnds, 1) })
        {
            var published = AstroDate.Convert(DateTime.Parse(time, CultureInfo.InvariantCulture,
                DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))!.Value.Jd;
            // A mere difference serves entry and exit alike. With a tolerance of 0.5 the change
            // must fall within one minute around the contact.
            Assert.NotEqual(Covers(published - (tolerance * Minute), edge), Covers(published + (tolerance * Minute), edge));
        }

        // Whether the shadow has passed the limb that it meets first, with edge 1, or the last one.
        bool Covers(double jd, int edge)
        {
            var (sun, earth, moon) = (Planet(0), Planet(3), Planet(31));
            var shadow = EarthShadow.At(jd, navigator, sun, earth, moon);
            // Edge 1 takes the Moon's radius off the distance, so the nearest limb counts; edge -1
            // adds it, so the Moon must be wholly inside.
            return Vector3D.Distance(shadow.Point, moon.GetPosition(jd, navigator)) - (edge * moon.Radius) < shadow.Umbra;
        }

        SolarObject Planet(int id) => (SolarObject)objects.SkyObject(SkyObjectType.Planet, id)!;
    }
}
