using System.Numerics;
using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

/// <summary>Turns the first view of a run to a constellation of the zodiac that is wholly up, so that nobody begins with an empty sky.</summary>
public sealed class InitialCoordinatesHelper
{
    // Of each of its stars, in degrees.
    private const double LeastAltitude = 3;

    private static readonly HashSet<int> _zodiac = [7, 17, 18, 19, 73, 76, 79, 80, 81, 82, 86, 87];

    /// <summary>Without a constellation to look at, the view stays as it is.</summary>
    public void SetInitialCoordinates()
    {
        if (SkyCoreBase.Viewer is not { } viewer || GetRandomConstellationCoordinates() is not { } place)
            return;
        ServiceInitializer.Instance<ISelector>()?.Select(place, viewer.Scale, now: false);
    }

    /// <summary>Hours and degrees.</summary>
    public Vector2? GetRandomConstellationCoordinates()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } core || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return null;
        var (jd, up) = (core.SkyParamsProvider().Current.Jd, new List<Constellation>());
        foreach (var one in objects.SkyObjects<Constellation>(SkyObjectType.Constellation))
            if (one.IsRegular && IsWhollyUp(one))
                up.Add(one);

        // Near the poles the zodiac may lie on the horizon.
        if (up.Exists(static one => _zodiac.Contains(one.id)))
            up.RemoveAll(static one => !_zodiac.Contains(one.id));
        if (up.Count == 0)
            return null;
        var chosen = up[Math.Min((int)RandomSource.Range(0, up.Count), up.Count - 1)];
        return new Vector2(chosen.GetRa(jd, core.Navigator, topocentric: true), chosen.GetDec(jd, core.Navigator, topocentric: true));

        bool IsWhollyUp(Constellation one)
        {
            if (one.StarIds is not { Count: > 0 } stars)
                return false;
            foreach (var id in stars)
                if (objects.SkyObject<Star>(SkyObjectType.Star, id) is { } star && star.GetAltitude(jd, core.Navigator) < LeastAltitude)
                    return false;
            return true;
        }
    }
}
