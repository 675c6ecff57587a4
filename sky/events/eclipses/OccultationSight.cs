namespace Ostrel.Sky.SkyCalculator;

/// <summary>What somebody on the ground sees when the Moon passes a planet. Heights are sines of altitudes, above 0 over the horizon.</summary>
/// <param name="Depth">How far the planet comes behind the Moon's rim, in Moon radii; below 0 it never does.</param>
/// <param name="Vanishes">The step in which it does.</param>
/// <param name="Returns">The step in which it comes out.</param>
/// <param name="In">How high it stands when it vanishes.</param>
/// <param name="Out">How high it stands when it comes out.</param>
/// <param name="InInDark">The same, but below 0 while the sky is bright.</param>
/// <param name="OutInDark">The same, but below 0 while the sky is bright.</param>
public readonly record struct OccultationSight(double Depth, double Vanishes, double Returns, double In, double Out, double InInDark, double OutInDark)
{
    private const double MoonRadius = AstroConstants.MoonRimRadiusKM / AstroConstants.EarthRadiusKM;

    public bool IsInSeen => Depth > 0 && InInDark > 0;
    public bool IsOutSeen => Depth > 0 && OutInDark > 0;

    /// <param name="planet">By its number in the catalogue.</param>
    /// <param name="steps">The event's length.</param>
    /// <param name="behind">How far the planet is behind the rim in a step.</param>
    /// <param name="planetHeight">By the step.</param>
    /// <param name="sunHeight">By the step.</param>
    public static OccultationSight Of(int planet, double steps, Func<double, double> behind, Func<double, double> planetHeight,
        Func<double, double> sunHeight)
    {
        var (depth, middle) = GroundSight.Greatest(0, steps, behind);
        var (vanishes, returns) = depth > 0 ? (GroundSight.Edge(middle, 0, behind), GroundSight.Edge(middle, steps, behind)) : (middle, middle);
        var (into, outOf) = (planetHeight(vanishes), planetHeight(returns));
        var dark = Dark(planet);
        return new(depth, vanishes, returns, into, outOf, Math.Min(into, dark - sunHeight(vanishes)), Math.Min(outOf, dark - sunHeight(returns)));
    }

    /// <summary>How far a planet is behind the Moon's rim, in Moon radii. Both from the observer, in Earth radii of the models.</summary>
    public static double Behind(Vector3D toPlanet, Vector3D toMoon) =>
        1 - ((toPlanet.Normalized - toMoon.Normalized).Length * toMoon.Length / MoonRadius);

    /// <summary>The Sun's height at which a planet beside the Moon comes out of the twilight: Venus does at sunset, Jupiter when the Sun is 3.5 degrees below
    /// the horizon, the others at 6 degrees.</summary>
    private static double Dark(int planet) => planet switch { BodyId.Venus => 0, BodyId.Jupiter => -0.046, _ => -0.09 };
}
