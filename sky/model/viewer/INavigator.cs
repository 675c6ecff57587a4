namespace Ostrel.Sky;

/// <summary>Where the observer stands and which way is up, at any Julian date. Lengths in Earth radii, axes of the ecliptic.</summary>
public interface INavigator
{
    /// <summary>From the centre of the home body.</summary>
    Vector3D Position(double jd);

    /// <summary>The centre of the home body, from the Sun.</summary>
    Vector3D Center(double jd);

    /// <summary>To the north on the horizon.</summary>
    Vector3D Forward(double jd);
    Vector3D Up(double jd);

    /// <summary>Forward and up as one rotation.</summary>
    QuaternionD LookRotation(double jd);

    /// <summary>How the home body is turned.</summary>
    QuaternionD PlanetLocalRotation(double jd);
}
