using System.Numerics;
using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

/// <summary>
/// Turns the first view of a run to a constellation of the zodiac that is up, so that nobody begins with an empty sky.
/// The horizon with its letters is in the picture too: it tells where one looks.
/// </summary>
public sealed class InitialCoordinatesHelper
{
    // Shares of the way from the middle of the picture to its edges: above the buttons, below the date, and where a letter is still whole.
    private const double HorizonAt = 0.62, HighestAt = 0.75, LetterAt = 0.75;

    private static readonly HashSet<int> _zodiac = [7, 17, 18, 19, 73, 76, 79, 80, 81, 82, 86, 87];

    /// <summary>Without a constellation to look at, the view stays as it is.</summary>
    public void SetInitialCoordinates()
    {
        if (SkyCoreBase.Viewer is not { } viewer || GetRandomConstellationCoordinates() is not { } place)
            return;
        ServiceInitializer.Instance<ISelector>()?.Select(WithHorizon(place, viewer), viewer.Scale, now: false);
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

        // Those near the zenith only when there is no other.
        var highest = SkyCoreBase.Viewer is { } viewer ? Angle(HorizonAt, viewer) + Angle(HighestAt, viewer) : 90;
        if (up.FindAll(it => it.GetAltitude(jd, core.Navigator) < highest) is { Count: > 0 } low)
            up = low;
        var chosen = up[Math.Min((int)RandomSource.Range(0, up.Count), up.Count - 1)];
        return new Vector2(chosen.GetRa(jd, core.Navigator, topocentric: true), chosen.GetDec(jd, core.Navigator, topocentric: true));
    }

    /// <summary>Looks lower, and turns a little towards the next letter of the compass where the picture is narrow.</summary>
    private static Vector2 WithHorizon(Vector2 place, IViewer viewer)
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } core)
            return place;
        const double BetweenLetters = 360.0 / WorldSideLabels.Count;
        var fromHorizon = core.Navigator.LookRotation(core.SkyParamsProvider().Current.Jd);
        var seen = (fromHorizon.Inverse() * SkyUtils.RaDecToWorld(place.X, place.Y)).normalized;
        var altitude = double.RadiansToDegrees(Math.Asin(Math.Clamp(seen.y, -1, 1)));
        var lowered = Math.Min(altitude, Math.Max(Angle(HorizonAt, viewer), altitude - Angle(HighestAt, viewer)));
        var (up, along) = Math.SinCos(double.DegreesToRadians(lowered));

        var azimuth = double.RadiansToDegrees(Math.Atan2(seen.x, seen.z));
        var toLetter = (Math.Round(azimuth / BetweenLetters) * BetweenLetters) - azimuth;
        var aside = Angle(LetterAt * along * SkyScreen.Width / SkyScreen.Height, viewer);
        var (east, north) = Math.SinCos(double.DegreesToRadians(azimuth + toLetter - Math.Clamp(toLetter, -aside, aside)));
        return SkyUtils.WorldToRaDec(fromHorizon * new Vector3D(east * along, up, north * along));
    }

    /// <summary>Degrees from the middle of the picture to a share of half its height.</summary>
    private static double Angle(double share, IViewer viewer) => double.RadiansToDegrees(Math.Atan(share * viewer.Tan));
}
