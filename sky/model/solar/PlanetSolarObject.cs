using Ostrel.Astronomy;
using static Ostrel.Sky.BodyId;

namespace Ostrel.Sky;

/// <summary>A planet or a moon.</summary>
public class PlanetSolarObject : SolarObject
{
    // Outer edge of Saturn's rings: 140,390 km.
    private const double RingRadius = 22.03578716057134;

    /// <summary>Polar by equatorial radius.</summary>
    private static readonly Dictionary<int, double> _flattened = new() { [Jupiter] = 0.93513, [Saturn] = 0.90204, [Uranus] = 0.97707, [Neptune] = 0.98292 };

    public PlanetSolarObject(Data.Planet planet, SolarObject? parent, IBodyMath objectMath, bool isMoon)
        : base(planet.Id, SkyObjectType.Planet, planet.Name, new SolarOrbit(planet.Name, parent, objectMath), EquatorialRadius(planet), isMoon)
    {
        (IsSelectable, HasMissions, Albedo) = (planet.Selectable, planet.HasMissions, planet.Albedo);
        ObjectModelType = planet.HasModel switch { null => ModelType.None, false => ModelType.Default, true => ModelType.Custom };
    }

    public override string TypeIdentifier => "Planets";
    public override double Flatness => FlatnessOf(Id);

    public double AngularSizeWithRing(double jd, INavigator navigator) =>
        Name == "Saturn" ? 2 * Math.Atan2(RingRadius, GetPosition(jd, navigator).Length) : AngularSize(jd, navigator);

    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator) =>
        SolarMagnitude.PlanetApparentMagnitude(this, sun, jd, navigator) is { } magnitude ? (float)magnitude : base.GetMagnitude(sun, jd, navigator);

    private static double FlatnessOf(int planet) => _flattened.GetValueOrDefault(planet, 1);

    // The catalogue has the mean one.
    private static double EquatorialRadius(Data.Planet planet) => planet.Radius / Math.Cbrt(FlatnessOf(planet.Id));
}
