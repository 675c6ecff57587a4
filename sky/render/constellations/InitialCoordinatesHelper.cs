using System.Numerics;
using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

/// <summary>Turns the first view of a run to the brightest well-known constellation that stands well, so that nobody begins with an empty sky.</summary>
public sealed class InitialCoordinatesHelper
{
    // In degrees, of each of its stars: lower down are houses and haze.
    private const double LeastAltitude = 10;

    // Of its middle: straight overhead, nothing tells where one looks.
    private const double MostAltitude = 70;

    // Brighter stars count as this, or Sirius alone would beat all of Orion.
    private const float BrightestMagnitude = 1;

    // What is seen in a town makes the figure.
    private const float FaintestMagnitude = 2.5f;

    /// <summary>Those that people know from a walk at night.</summary>
    private static readonly HashSet<string> _wellKnown = ["Ori", "UMa", "Cas", "Cyg", "Leo", "Sco", "Gem", "Tau", "Cru", "Sgr", "Peg"];

    /// <summary>Without a constellation to look at, the view stays as it is.</summary>
    public void SetInitialCoordinates()
    {
        if (SkyCoreBase.Viewer is not { } viewer || GetConstellationCoordinates() is not { } place)
            return;
        ServiceInitializer.Instance<ISelector>()?.Select(place, viewer.Scale, now: false);
    }

    /// <summary>Hours and degrees.</summary>
    private static Vector2? GetConstellationCoordinates()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } core || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return null;
        var jd = core.SkyParamsProvider().Current.Jd;
        return objects.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(one => one.IsRegular && StandsWell(one))
            .MaxBy(one => (_wellKnown.Contains(one.name ?? ""), Light(one))) is { } chosen
            ? new Vector2(chosen.GetRa(jd, core.Navigator, topocentric: true), chosen.GetDec(jd, core.Navigator, topocentric: true))
            : null;

        bool StandsWell(Constellation one) => one.StarIds is { Count: > 0 } && one.GetAltitude(jd, core.Navigator) <= MostAltitude
            && Stars(one).All(star => star.GetAltitude(jd, core.Navigator) >= LeastAltitude);

        float Light(Constellation one) => Stars(one).Where(static star => star.magnitude < FaintestMagnitude)
            .Sum(static star => MathF.Pow(10, -0.4f * Math.Max(star.magnitude, BrightestMagnitude)));

        IEnumerable<Star> Stars(Constellation one) => one.StarIds!.Select(id => objects.SkyObject<Star>(SkyObjectType.Star, id)).OfType<Star>();
    }
}
