namespace Ostrel.Sky;

/// <summary>Where an object stands for an observer at a moment.</summary>
/// <param name="Jd">The moment; 0 is one that doesn't come.</param>
/// <param name="Position">From the centre of the home body, without the time of light.</param>
/// <param name="Altitude">Degrees.</param>
/// <param name="CorrectedAltitude">The same as the air lifts it.</param>
/// <param name="Azimuth">Degrees.</param>
public readonly record struct PositionData(double Jd, Vector3D Position, double Altitude, double CorrectedAltitude, double Azimuth)
{
    public PositionData(double jd, Vector3D position, double alt, double azm) : this(jd, position, alt, alt, azm) { }

    public static Vector3D GetPosition(SkyObject obj, SkyParams param, INavigator navigator) => obj.GetPosition(param.Jd, navigator.Center(param.Jd));

    public static PositionData GetPositionData(SkyObject skyObject, SkyParams param, INavigator navigator)
    {
        var altitude = skyObject.GetAltitude(param.Jd, navigator);
        var lifted = altitude + skyObject.GetRefractionCorrection(param.Jd, navigator);
        return new(param.Jd, GetPosition(skyObject, param, navigator), altitude, lifted, skyObject.GetAzimuth(param.Jd, navigator));
    }
}
