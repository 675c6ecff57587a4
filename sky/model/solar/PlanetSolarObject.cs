using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>A planet or a moon.</summary>
public class PlanetSolarObject : SolarObject
{
    // Outer edge of Saturn's rings: 140,390 km.
    private const double RingRadius = 22.03578716057134;

    public PlanetSolarObject(Data.Planet planet, SolarObject? parent, IBodyMath objectMath, bool isMoon)
        : base(planet.Id, SkyObjectType.Planet, planet.Name, new SolarOrbit(planet.Name, parent, objectMath), planet.Radius, isMoon)
    {
        (IsSelectable, HasMissions, Albedo) = (planet.Selectable, planet.HasMissions, planet.Albedo);
        ObjectModelType = planet.HasModel switch { null => ModelType.None, false => ModelType.Default, true => ModelType.Custom };
    }

    public override string TypeIdentifier => "Planets";

    public double AngularSizeWithRing(double JD, INavigator navigator) =>
        name == "Saturn" ? 2 * Math.Atan2(RingRadius, GetPosition(JD, navigator).magnitude) : AngularSize(JD, navigator);

    public override float GetMagnitude(SkyObject sun, double JD, INavigator navigator) =>
        SolarMagnitude.PlanetApparentMagnitude(this, sun, JD, navigator) is { } magnitude ? (float)magnitude : base.GetMagnitude(sun, JD, navigator);
}
