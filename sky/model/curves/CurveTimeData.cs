using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>A clock that stands at one moment of a curve, for the copy of the body there.</summary>
/// <param name="real">The clock of the sky.</param>
/// <param name="jd">The moment.</param>
public sealed class CurveTimeData(ITimeData real, double jd) : ITimeData
{
    public double NowJd => real.NowJd;
    public double JdStep => real.JdStep;
    public double Jd { get; private set; } = jd;
    public bool NowMode => false;

    public void UpdateTime(double newJd) => Jd = newJd;
}
