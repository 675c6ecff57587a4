namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>An angle that grows steadily, in degrees from J2000: value, change a century, change with its square.</summary>
internal readonly record struct RotationArgument(double Value, double PerCentury, double PerSquare = 0)
{
    public double At(double centuries) => double.DegreesToRadians(Value + centuries * (PerCentury + centuries * PerSquare));
}

/// <summary>Rotation elements in degrees: a value at J2000, its steady change, and waves of some amplitude in a multiple of an argument.</summary>
/// <remarks>The pole changes by the century, the meridian by the day.</remarks>
internal sealed record RotationElement(double Value, double Rate, params (double Amplitude, int Multiple, RotationArgument Argument)[] Waves);

/// <summary>A moon as the International Astronomical Union describes its turning: waves in the pole and in the meridian.</summary>
public abstract class SatelliteRotationModel : IAURotationModel
{
    private readonly RotationElement _ascension, _declination, _meridian;
    private readonly double _acceleration;

    /// <param name="ascension">Right ascension of the north pole; its waves are sines.</param>
    /// <param name="declination">Declination of the north pole; its waves are cosines.</param>
    /// <param name="meridian">Angle of the prime meridian; its waves are sines. A negative rate marks a moon that turns backwards.</param>
    /// <param name="acceleration">Change of the meridian with the square of the centuries.</param>
    private protected SatelliteRotationModel(RotationElement ascension, RotationElement declination, RotationElement meridian, double acceleration = 0)
        : base(Math.Abs(360 / meridian.Rate))
    {
        (_ascension, _declination, _meridian, _acceleration) = (ascension, declination, meridian, acceleration);
    }

    public override void Pole(double d, out double ra, out double dec)
    {
        var centuries = d / JulianTime.DaysPerCentury;
        var clamped = centuries;
        ClampCenturies(ref clamped);
        ra = _ascension.Value + _ascension.Rate * clamped;
        foreach (var (amplitude, multiple, argument) in _ascension.Waves)
        {
            ra += amplitude * Math.Sin(multiple * argument.At(centuries));
        }
        dec = _declination.Value + _declination.Rate * clamped;
        foreach (var (amplitude, multiple, argument) in _declination.Waves)
        {
            dec += amplitude * Math.Cos(multiple * argument.At(centuries));
        }
    }

    public override double Meridian(double d)
    {
        var centuries = d / JulianTime.DaysPerCentury;
        var angle = _meridian.Value + _meridian.Rate * d + _acceleration * centuries * centuries;
        foreach (var (amplitude, multiple, argument) in _meridian.Waves)
        {
            angle += amplitude * Math.Sin(multiple * argument.At(centuries));
        }
        return angle;
    }
}
