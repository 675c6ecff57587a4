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

    /// <summary>The parts of a span in which the Sun stands lower than that.</summary>
    /// <param name="obj">What is looked for.</param>
    /// <param name="span">Julian dates.</param>
    /// <param name="sunAltitude">By the Julian date, degrees.</param>
    public static List<DoubleRange> DarkHours(this SkyObject? obj, DoubleRange span, Func<double, double> sunAltitude)
    {
        var limit = obj.BrightestSun();
        return (Calculator.CalcPasses(jd => limit - sunAltitude(jd), null, span.Low, span.Length, 0, true, 0, 1) ?? [])
            .ConvertAll(static dark => DoubleRange.CreateFromBounds(dark.StartDate, dark.EndDate));
    }
}
