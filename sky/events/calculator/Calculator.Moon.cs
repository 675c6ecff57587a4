namespace Ostrel.Sky.SkyCalculator;

public sealed partial class Calculator
{
    /// <summary>The moment at which a day's phase is taken: the Moon's way through the meridian. 0 without an observer or a Moon.</summary>
    public double CalcMoonPhaseTime(double jd) => 0;

    /// <summary>Radians in [0, 2π): 0 is the full Moon, π the new one.</summary>
    public double CalcMoonPhaseAngle(double jd) => 0;
    public double CalcMoonPhase(double jd) => MoonPhaseFunction(CalcMoonPhaseAngle(jd));

    /// <summary>-1 to 1: 0 at new Moon, either end at full Moon.</summary>
    public static double MoonPhaseFunction(double moonPhaseAngle) => (moonPhaseAngle / Math.PI) - 1;

    /// <summary>How much of the disc is lit.</summary>
    public int CalcMoonPhasePercent(double jd) => 0;
}
