namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A planet whose pole drifts slowly and whose meridian turns at a constant rate, backwards if the rate is negative.</summary>
public sealed class IAUPrecessingRotationModel : IAURotationModel
{
    private readonly double _poleRa;
    private readonly double _poleRaRate;
    private readonly double _poleDec;
    private readonly double _poleDecRate;
    private readonly double _meridianAtEpoch;
    private readonly double _rotationRate;

    /// <summary>Takes degrees, degrees a century for the pole and degrees a day for the turning.</summary>
    public IAUPrecessingRotationModel(
        double poleRa, double poleRaRate, double poleDec, double poleDecRate, double meridianAtEpoch, double rotationRate)
        : base(Math.Abs(360 / rotationRate))
    {
        _poleRa = poleRa;
        _poleRaRate = poleRaRate;
        _poleDec = poleDec;
        _poleDecRate = poleDecRate;
        _meridianAtEpoch = meridianAtEpoch;
        _rotationRate = rotationRate;
    }

    public override void Pole(double d, out double ra, out double dec)
    {
        double centuries = d / JulianTime.DaysPerCentury;
        ClampCenturies(ref centuries);
        ra = _poleRa + _poleRaRate * centuries;
        dec = _poleDec + _poleDecRate * centuries;
    }

    public override double Meridian(double d) => WholeCircle(_meridianAtEpoch + _rotationRate * d);
}
