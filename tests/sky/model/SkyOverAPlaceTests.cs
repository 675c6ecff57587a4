/*
 * Checks the directions and magnitudes that the sky model gives for stars, planets and moons, for
 * places on the Earth and moments in UTC. The constructor builds the chain that the tests lean on:
 * Objects first, then an Observer on their Earth, then a Navigator for that observer. A direction
 * is found by taking the navigator's position from the object's and turning the rest into the
 * local frame; magnitudes come straight from the object, with the Sun and the navigator handed in.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Where and how bright things stand over places on the Earth, against published figures.</summary>
public sealed class SkyOverAPlaceTests : IDisposable
{
    private static readonly Location _greenwich = new(51.48, 0, 0);
    private static readonly Location _sydney = new(-33.87, 151.21, 0);

    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();
    private readonly Observer _observer;
    private readonly Navigator _navigator;

    public SkyOverAPlaceTests()
    {
        SkyCoreBase.GetSimulateLightSpeed = () => true;
        // The lambda reads the field when it is called, so it may be set before _navigator exists.
        // Both hooks are static, and each new test instance puts its own in place.
        SkyCoreBase.GetNavigator = () => _navigator;
        _objects.Initialize();
        _observer = new Observer(_objects.Earth!, _greenwich);
        _navigator = new Navigator(_observer);
    }

    /// <summary>
    /// The last two columns are azimuth and altitude in degrees. A date without a time means
    /// midnight UTC.
    /// </summary>
    public static TheoryData<string, SkyObjectType, int, string, double, double> Places => new()
    {
        { "Greenwich", SkyObjectType.Star, 32349, "2024-01-01", 178.55, 21.77 },
        { "Greenwich", SkyObjectType.Star, 11767, "2024-01-01", 359.16, 51.85 },
        { "Sydney", SkyObjectType.Star, 91262, "2024-01-01", 22.09, 12.81 },
        { "Greenwich", SkyObjectType.Planet, 2, "2025-01-21 19:00", 240.82, 16.48 },
        { "Greenwich", SkyObjectType.Planet, 6, "2025-01-21 19:00", 239.99, 13.19 },
        { "Greenwich", SkyObjectType.Planet, 5, "2025-01-21 19:00", 139.35, 54.93 },
        { "Greenwich", SkyObjectType.Planet, 4, "2025-01-21 19:00", 87.92, 31.81 },
    };

    public void Dispose() => _stage.Dispose();

    [Theory]
    [MemberData(nameof(Places))]
    public void Objects_stand_where_tables_have_them(string place, SkyObjectType type, int id, string date, double azimuth, double altitude)
    {
        _observer.CurrentLocation = place == "Sydney" ? _sydney : _greenwich;
        var jd = Jd(date);
        var one = _objects.SkyObject(type, id)!;
        var direction = (one.GetPosition(jd, _navigator) - _navigator.Position(jd)).Normalized;
        // Undoing the look rotation leaves X to the east, Y up and Z to the north. The vector has
        // length one, so its Y is the sine of the altitude.
        var local = _navigator.LookRotation(jd).Inverse() * direction;
        var found = (Azimuth: double.RadiansToDegrees(Math.Atan2(local.X, local.Z)), Altitude: double.RadiansToDegrees(Math.Asin(local.Y)));
        // Atan2 gives -180 to 180 but the table counts to 360: -0.84 against 359.16 differs by
        // -360, of which the remainder is 0.
        Assert.InRange(Math.IEEERemainder(found.Azimuth - azimuth, 360), -0.05, 0.05);
        Assert.InRange(found.Altitude - altitude, -0.05, 0.05);
    }

    /// <summary>
    /// Planet 6 stands here twice, 1.18 magnitudes apart, so no single fixed brightness could pass
    /// both rows.
    /// </summary>
    [Theory]
    [InlineData(1, "2024-03-24", -0.37)]
    [InlineData(2, "2023-07-07", -4.68)]
    [InlineData(4, "2018-07-27", -2.78)]
    [InlineData(5, "2023-11-03", -2.91)]
    [InlineData(6, "2017-06-15", 0.01)]
    [InlineData(6, "2025-03-23", 1.19)]
    [InlineData(7, "2023-11-13", 5.62)]
    [InlineData(8, "2024-09-21", 7.81)]
    public void Planets_shine_as_bright_as_published(int planet, string date, double magnitude)
    {
        var body = _objects.SkyObject(SkyObjectType.Planet, planet)!;
        Assert.InRange(body.GetMagnitude(_objects.Sun!, Jd(date), _navigator) - magnitude, -0.02, 0.02);
    }

    /// <summary>At the planet's opposition, as a telescope shows them.</summary>
    [Theory]
    [InlineData(54, "2023-11-03", 4.8)]
    [InlineData(52, "2023-11-03", 4.4)]
    [InlineData(63, "2025-09-21", 8.4)]
    [InlineData(64, "2025-09-21", 9.7)]
    [InlineData(62, "2025-08-30", 10.2)]
    [InlineData(62, "2025-10-10", 11.9)]
    [InlineData(72, "2023-11-13", 13.7)]
    [InlineData(81, "2024-09-21", 13.5)]
    public void Moons_shine_as_bright_as_published(int moon, string date, double magnitude) =>
        Assert.Equal(magnitude, _objects.SkyObject(SkyObjectType.Planet, moon)!.GetMagnitude(_objects.Sun!, Jd(date), _navigator), 0.2);

    /// <summary>
    /// Both styles are needed to read the text as UTC and keep it so; otherwise the result would
    /// shift with the time zone of the machine.
    /// </summary>
    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture,
            System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd;
}
