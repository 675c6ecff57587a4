using System.Numerics;
using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

/// <summary>Turns the first view of a run to a constellation of the zodiac that is up, so that nobody begins with an empty sky.</summary>
public sealed class InitialCoordinatesHelper
{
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
        var jd = core.SkyParamsProvider().Current.Jd;
        var up = objects.SkyObjects<Constellation>(SkyObjectType.Constellation)
            .Where(it => _zodiac.Contains(it.id) && it.GetAltitude(jd, core.Navigator) > 0).ToList();
        if (up.Count == 0)
            return null;
        var chosen = up[Math.Min((int)RandomSource.Range(0, up.Count), up.Count - 1)];
        return new Vector2(chosen.GetRa(jd, core.Navigator, topocentric: true), chosen.GetDec(jd, core.Navigator, topocentric: true));
    }
}
