using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>How far the Sun must be down before an object comes out.</summary>
public static class SkyObjectDarknessExtensions
{
    // Altitudes of the Sun, degrees: at sunset, and at the end of the civil and of the nautical twilight.
    private const double Sunset = 0, FiguresComeOut = -6, HazeComesOut = -12;

    /// <summary>The Sun's altitude above which the sky outshines the object. Planets and bright stars come out soon after sunset; a figure needs its fainter
    /// stars, and what is spread over the sky needs a dark one.</summary>
    public static double BrightestSun(this SkyObject? obj) => obj switch
    {
        DeepSpaceObject or MilkyWayObject => HazeComesOut,
        Constellation => FiguresComeOut,
        _ => Sunset,
    };

    /// <summary>Whether the sky outshines the object. The twilights end when they do in the calendar.</summary>
    public static bool IsOutshone(this SkyObject? obj, SkyObject sun, double jd, INavigator navigator) =>
        SunlightPhaseCalculator.SunlightPhaseAltitude(sun, jd, navigator, obj.BrightestSun()) > 0;

    /// <summary>The parts of a span in which it doesn't.</summary>
    /// <param name="obj">What is looked for.</param>
    /// <param name="span">Julian dates.</param>
    /// <param name="sun">What makes the sky bright.</param>
    /// <param name="navigator">Of the observer.</param>
    public static List<DoubleRange> DarkHours(this SkyObject? obj, DoubleRange span, SkyObject sun, INavigator navigator)
    {
        var limit = obj.BrightestSun();
        return (Calculator.CalcPasses(Depth, null, span.Low, span.Length, 0, true, 0, 1) ?? [])
            .ConvertAll(static dark => DoubleRange.CreateFromBounds(dark.StartDate, dark.EndDate));

        double Depth(double jd) => -SunlightPhaseCalculator.SunlightPhaseAltitude(sun, jd, navigator, limit);
    }
}
