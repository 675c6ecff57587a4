using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>When objects are worth looking for: the same for events, passes and tonight's list.</summary>
public static class SkyObjectHoursExtensions
{
    private const double BrightAltitude = 5;

    /// <summary>Degrees that it must reach to be watched.</summary>
    /// <remarks>Five are enough for what shines brighter than all stars: in northern summers Venus stands no higher at sunset, and on Mercury's best evenings
    /// he has sunk as far when he comes out of the twilight. And nobody overlooks a bright Moon: round midsummer the full one stays below ten degrees all
    /// night, from Moscow to Glasgow.</remarks>
    public static double LeastAltitude(this SkyObject? obj) => obj is { Type: SkyObjectType.Planet, Id: var id }
        ? id switch
        {
            BodyId.Sun => 0,
            BodyId.Moon => 1,
            BodyId.Mercury or BodyId.Venus or BodyId.Jupiter => BrightAltitude,
            _ => SkyObjectCalculator.MinVisibleElevationDeg,
        }
        : SkyObjectCalculator.MinVisibleElevationDeg;

    /// <summary>Above 0 while it is night, all objects are up and the sky outshines none of them.</summary>
    /// <param name="objects">What is looked for.</param>
    /// <param name="sun">What makes the sky bright.</param>
    /// <param name="jd">Julian date.</param>
    /// <param name="navigator">Of the observer.</param>
    public static double SeenNow(this IReadOnlyList<SkyObject> objects, SkyObject sun, double jd, INavigator navigator)
    {
        // Where the Sun stands takes longest to find out.
        var least = double.PositiveInfinity;
        for (var i = 0; i < objects.Count && least > 0; i++)
            least = Math.Min(least, objects[i].GetCorrectedAltitude(jd, navigator));
        if (least > 0)
            least = Math.Min(least, sun.DepthBelowHorizon(jd, navigator));
        for (var i = 0; i < objects.Count && least > 0; i++)
            least = Math.Min(least, objects[i].Contrast(sun, jd, navigator));
        return least;
    }

    /// <summary>Whether there is a moment at which all of them stand high enough. A thin Moon has to be as high as Venus.</summary>
    public static bool RiseHighEnough(this IReadOnlyList<SkyObject> objects, DoubleRange hours, INavigator navigator)
    {
        const double Thin = 60;
        var middle = hours.Low + (hours.Length / 2);
        var least = objects.Select(one => one is SolarObject moon && moon.IsMoon() && double.RadiansToDegrees(moon.Elongation(middle, navigator)) < Thin
            ? BrightAltitude : one.LeastAltitude()).ToArray();
        for (var jd = hours.Low; ; jd = Math.Min(jd + GroundSight.StepDays, hours.High))
        {
            var i = 0;
            while (i < objects.Count && objects[i].GetCorrectedAltitude(jd, navigator) >= least[i])
                i++;
            if (i == objects.Count)
                return true;
            if (jd >= hours.High)
                return false;
        }
    }

    /// <summary>The hours of a span in which an object can be watched.</summary>
    public static IEnumerable<DoubleRange> SeenHours(this SkyObject obj, DoubleRange span, SkyObject sun, INavigator navigator)
    {
        SkyObject[] its = [obj];
        return GroundSight.Hours(span, jd => its.SeenNow(sun, jd, navigator)).Where(hours => its.RiseHighEnough(hours, navigator));
    }
}
