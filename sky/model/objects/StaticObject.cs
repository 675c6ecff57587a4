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
    public override float GetRa(double JD, INavigator navigator, bool topocentric) => Ra;
    public override float GetDec(double JD, INavigator navigator, bool topocentric) => Dec;
    public override double TargetFov(Vector3D from, double JD, INavigator navigator) => FramingFov;
    public override double GetAzimuth(double JD, INavigator navigator) => MathEx.CircleRemainder(SkyUtils.Azimuth(Direction, navigator.LookRotation(JD)), 360);
    public override double GetAltitude(double JD, INavigator navigator) => SkyUtils.Altitude(Direction, navigator.Up(JD));
    public override double GetLongitude(double JD, INavigator navigator) => SkyUtils.Longitude(Direction, navigator.PlanetLocalRotation(JD));
    public override float GetMagnitude(SkyObject sun, double JD, INavigator navigator) => Magnitude;

    private void Place()
    {
        Direction = SkyUtils.RaDecToWorld(Ra, Dec).Normalized;
        RealPosition = Position = Direction * FakeDistance;
    }
}
