namespace Ostrel.Sky;

/// <summary>A navigator of one's own for work in the background; it can stay at a date. Satellites answer it from the search for their passes.</summary>
public sealed class PlanetNavigator : Navigator
{
    public PlanetNavigator(SolarObject planet, Location location) : base(new Observer(planet, location)) { }
    public PlanetNavigator(Observer otherObserver) : base(otherObserver) { }

    /// <summary>For the same observer: where that one moves, both do.</summary>
    public PlanetNavigator(PlanetNavigator other) : this(other, other.JD) { }
    public PlanetNavigator(PlanetNavigator other, double otherJd) : base(other) => JD = otherJd;

    public Observer Observer => GetObserver;

    /// <summary>The date of the questions without one.</summary>
    public double JD { get; set; } = 2456426.5;

    public Vector3D Position() => Position(JD);
    public Vector3D Center() => Center(JD);
    public Vector3D Forward() => Forward(JD);
    public Vector3D Up() => Up(JD);
    public Vector3D NorthPolePosition() => NorthPolePosition(JD);
    public QuaternionD LookRotation() => LookRotation(JD);
}
