using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// Turns the first view of a run to what there is to see: by night the brightest well-known constellation that stands well, all of it;
/// by day the Sun; in twilight the Moon and bright planets over the horizon, or else the side of the sky where the Sun is.
/// </summary>
public sealed partial class InitialCoordinatesHelper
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

    private IObjects _objects = null!;
    private INavigator _navigator = null!;
    private double _jd;

    // Magnitudes that the sky takes of all lights.
    private float _dimming;

    /// <summary>Without a sky to look at, the view stays as it is.</summary>
    public void SetInitialCoordinates()
    {
        if (SkyCoreBase.Viewer == null || ServiceInitializer.Instance<ISkyCore>() is not { } core
            || ServiceInitializer.Instance<IObjects>() is not { Sun: { } sun } objects)
            return;
        (_objects, _navigator, _jd) = (objects, core.Navigator, core.SkyParamsProvider().Current.Jd);
        var hasAir = ServiceInitializer.Instance<ISkySettings>() is not { } settings || (settings.AtmosphereVisible.Value && !settings.NightMode.Value);
        _dimming = StarDimming.Magnitudes((float)sun.GetAltitude(_jd, _navigator), totality: 0, hasAir ? 1 : 0);
        if ((Figure() ?? Lights(sun) ?? SideOfSun(sun)) is { } view)
            ServiceInitializer.Instance<ISelector>()?.Select(SkyUtils.WorldToRaDec(view.Forward), view.Scale, now: false);
    }

    /// <summary>While the stars of the figures are drawn.</summary>
    private ViewFrame? Figure()
    {
        if (StarDimming.ComesOut(FaintestMagnitude, _dimming, 60) < 1)
            return null;
        foreach (var one in _objects.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(one => one.IsRegular && StandsWell(one))
            .OrderByDescending(one => (_wellKnown.Contains(one.Name ?? ""), Light(one))))
            if (ViewFrame.Around(FigurePlace.Outline(one), _navigator.Up(_jd), standsLow: false) is { } view)
                return view;
        return null;

        bool StandsWell(Constellation one) => one.StarIds is { Count: > 0 } && one.GetAltitude(_jd, _navigator) <= MostAltitude
            && Stars(one).All(star => star.GetAltitude(_jd, _navigator) >= LeastAltitude);

        float Light(Constellation one) => Stars(one).Where(static star => star.Magnitude < FaintestMagnitude)
            .Sum(static star => MathF.Pow(10, -0.4f * Math.Max(star.Magnitude, BrightestMagnitude)));

        IEnumerable<Star> Stars(Constellation one) => one.StarIds!.Select(id => _objects.SkyObject<Star>(SkyObjectType.Star, id)).OfType<Star>();
    }
}
