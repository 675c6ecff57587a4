using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>
/// An object that stands still among the stars. Its place in the scene is computed when a coordinate is set, at a distance that serves the drawing.
/// </summary>
public abstract class StaticObject : SkyObject
{
    private float _ra;
    private float _dec;
    private float _distance = 1;

    public virtual float Magnitude { get; set; }

    [Column("constellation")]
    public virtual string? ConstellationName { get; set; }

    /// <summary>Hours.</summary>
    public virtual float Ra
    {
        get => _ra;
        set
        {
            _ra = value;
            Place();
        }
    }

    /// <summary>Degrees.</summary>
    public virtual float Dec
    {
        get => _dec;
        set
        {
            _dec = value;
            Place();
        }
    }

    /// <summary>As in the catalogue: parsecs for stars.</summary>
    public virtual float Distance
    {
        get => _distance;
        set
        {
            _distance = value;
            Place();
        }
    }

    /// <summary>Scene units.</summary>
    public virtual double FakeDistance => SkyUtils.StarDistanceCoef;

    /// <summary>The field of view that frames it.</summary>
    public virtual double FramingFov => 1;

    public override Vector3D GetDirection(Vector3D from, double jd, INavigator navigator) => Direction;
    public override float GetRa(double jd, INavigator navigator, bool topocentric) => Ra;
    public override float GetDec(double jd, INavigator navigator, bool topocentric) => Dec;
    public override double TargetFov(Vector3D from, double jd, INavigator navigator) => FramingFov;
    public override double GetAzimuth(double jd, INavigator navigator) => MathEx.CircleRemainder(SkyUtils.Azimuth(Direction, navigator.LookRotation(jd)), 360);
    public override double GetAltitude(double jd, INavigator navigator) => SkyUtils.Altitude(Direction, navigator.Up(jd));
    public override double GetLongitude(double jd, INavigator navigator) => SkyUtils.Longitude(Direction, navigator.PlanetLocalRotation(jd));
    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator) => Magnitude;

    private void Place()
    {
        Direction = SkyUtils.RaDecToWorld(Ra, Dec).Normalized;
        RealPosition = Position = Direction * FakeDistance;
    }
}
