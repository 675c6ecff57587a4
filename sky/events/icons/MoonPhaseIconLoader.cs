namespace Ostrel.Sky;

/// <summary>Icon templates of the Moon's phases.</summary>
public sealed class MoonPhaseIconLoader
{
    public Template? PhaseIconTemplate(MoonPhase key) => null;
}
