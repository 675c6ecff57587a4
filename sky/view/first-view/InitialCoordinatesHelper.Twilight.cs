namespace Ostrel.Sky;

// What there is to see without stars, with the horizon and a letter of the compass below it: only a Sun or a Moon that is too high for that is shown without.
public sealed partial class InitialCoordinatesHelper
{
    // Degrees: lower down a light drowns in haze.
    private const double OverHaze = 4;

    // By so many magnitudes the light of a Moon must be above that of the last star that is seen: it is spread over its disc.
    private const float MoonSpread = 4;

    // Degrees below the horizon to which a letter reaches, and how high the glow of a Sun that is down stands.
    private const double Letter = -3, Glow = 15;

    /// <summary>The Sun while it is up, or else the brightest one that fits over the horizon, and all the others that fit beside it.</summary>
    private ViewFrame? Lights(SolarObject sun)
    {
        var (seen, view) = (new List<Vector3D>(), (ViewFrame?)null);
        if (sun.GetAltitude(_jd, _navigator) > 0)
        {
            seen.Add(Towards(sun.GetAzimuth(_jd, _navigator), Math.Max(sun.GetAltitude(_jd, _navigator), Glow)));
            view = OverHorizon(seen);
            if (view == null)
                return Under(sun);
        }
        foreach (var (body, _) in _objects.SkyObjects<SolarObject>(SkyObjectType.Planet)
            .Where(one => one != sun && one != _objects.Earth && (!one.IsMoon || one == _objects.Moon) && one.GetAltitude(_jd, _navigator) > OverHaze)
            .Select(one => (Body: one, Magnitude: one.GetMagnitude(sun, _jd, _navigator) + (one.IsMoon ? MoonSpread : 0)))
            .Where(one => StarDimming.ComesOut(one.Magnitude, _dimming, 60) >= 1).OrderBy(static one => one.Magnitude))
        {
            seen.Add(body.GetDirection(_navigator.Position(_jd), _jd, _navigator));
            if (OverHorizon(seen) is { } wider)
                view = wider;
            else if (view == null && body == _objects.Moon)
                return Under(body);
            else
                seen.RemoveAt(seen.Count - 1);
        }
        return view;
    }

    /// <summary>Where it went, or will rise.</summary>
    private ViewFrame? SideOfSun(SolarObject sun) => OverHorizon([Towards(sun.GetAzimuth(_jd, _navigator), Glow)]);

    /// <summary>A high Sun or Moon with its glare, and below it as much of the sky as fits: then one still sees which way is down.</summary>
    private ViewFrame? Under(SolarObject light)
    {
        const double Glare = 7, Step = 3;
        var (azimuth, altitude) = (light.GetAzimuth(_jd, _navigator), light.GetAltitude(_jd, _navigator));
        for (var lowest = 0.0; lowest < altitude; lowest += Step)
            if (ViewFrame.Around([Towards(azimuth, altitude + Glare), Towards(azimuth, lowest)], _navigator.Up(_jd), standsLow: true) is { } view)
                return view;
        return null;
    }

    /// <summary>The letter is the one nearest to the first of them.</summary>
    private ViewFrame? OverHorizon(IReadOnlyList<Vector3D> lights)
    {
        const double BetweenLetters = 45;
        var first = _navigator.LookRotation(_jd).Inverse() * lights[0];
        var azimuth = double.RadiansToDegrees(Math.Atan2(first.X, first.Z));
        return ViewFrame.Around([.. lights, Towards(Math.Round(azimuth / BetweenLetters) * BetweenLetters, Letter)], _navigator.Up(_jd), standsLow: true);
    }

    private Vector3D Towards(double azimuth, double altitude)
    {
        var (sinA, cosA) = Math.SinCos(double.DegreesToRadians(azimuth));
        var (sinH, cosH) = Math.SinCos(double.DegreesToRadians(altitude));
        return _navigator.LookRotation(_jd) * new Vector3D(sinA * cosH, sinH, cosA * cosH);
    }
}
