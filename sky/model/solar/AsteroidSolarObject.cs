namespace Ostrel.Sky;

public sealed class AsteroidSolarObject : SmallSolarObject
{
    private const double UsualAlbedo = 0.25;

    /// <summary>The radius of a white ball of absolute magnitude 0.</summary>
    private const double KilometresAtMagnitudeZero = 664.5;

    public AsteroidSolarObject(Data.Asteroid asteroid, SolarOrbit orbit) : base(asteroid, asteroid, orbit)
    {
        if (Albedo == 0)
            Albedo = UsualAlbedo;
        // One without a size would never shine. An unmeasured one is as large as its brightness makes it.
        if (Radius == 0)
            Radius = KilometresAtMagnitudeZero / Math.Sqrt(Albedo) * Math.Pow(10, -AbsoluteMagnitude / 5) * AstroConstants.KAU;
    }

    public override string TypeIdentifier => "Asteroids";
}
