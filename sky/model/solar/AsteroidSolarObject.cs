namespace Ostrel.Sky;

public sealed class AsteroidSolarObject : SmallSolarObject
{
    private const double UsualAlbedo = 0.25;

    public AsteroidSolarObject(Data.Asteroid asteroid, SolarOrbit orbit) : base(asteroid, asteroid, orbit)
    {
        if (Albedo == 0)
            Albedo = UsualAlbedo;
    }

    public override string TypeIdentifier => "Asteroids";
}
