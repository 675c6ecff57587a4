using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Between the sky's coordinates and directions, and how bright and large things are.</summary>
/// <remarks>Right ascension in hours, declination and all other angles in degrees.</remarks>
public static class SkyUtils
{
    public const float Hour2Rad = MathF.PI / 12;
    public const float Rad2Hour = 12 / MathF.PI;
    public const float MAX_SCALE = 4;
    public const float LARGE_SCALE = 6;
    public const double StarDistanceCoef = 5e7;
    public const double StarMaxDistance = 1e12;

    /// <summary>From the equator of J2000 to the ecliptic, in which everything stands.</summary>
    public static readonly QuaternionD ConjugateJ2000EquatorFrameRot = QuaternionD.Conjugate(AstroConstants.J2000EquatorFrameRotD);

    /// <summary>The letters of star classes with their typical temperatures in kelvin.</summary>
    public enum SpectralType { M = 3500, K = 5000, G = 6000, F = 7500, A = 10000, B = 30000, O = 60000 }

    // How bright the sky leaves its faint lights, from the darkest place to the middle of a city.
    private static readonly float[] _bortleToInScale = [2.45f, 1.55f, 1.0f, 0.63f, 0.40f, 0.24f, 0.23f, 0.145f, 0.09f];

    private static readonly (int Index, float R, float G, float B)[] _colorKnots =
    [
        (0, 0.6027f, 0.7137f, 1), (5, 0.6135f, 0.7216f, 1), (6, 0.6355f, 0.7373f, 1),
        (11, 0.7133f, 0.7993f, 1), (16, 0.7982f, 0.8588f, 1), (21, 0.8686f, 0.9059f, 1),
        (26, 0.9486f, 0.9608f, 1), (29, 0.9961f, 0.9961f, 1), (30, 1, 1, 1), (41, 1, 0.9961f, 0.9922f),
        (68, 1, 0.8627f, 0.7059f), (87, 1, 0.7843f, 0.5176f), (127, 1, 0.7725f, 0.6471f),
    ];

    private static readonly Color[] _colorTableBV = MakeColors();

    public static Vector3D RaDecToWorld(double ra, double dec)
    {
        var (sinA, cosA) = Math.SinCos(ra / 24 * Math.Tau);
        var (sinD, cosD) = Math.SinCos(double.DegreesToRadians(dec));
        return ConjugateJ2000EquatorFrameRot * new Vector3D(-cosD * cosA, sinD, -cosD * sinA);
    }

    /// <summary>Right ascension above 0 up to 24 hours: the point of spring reads 24.</summary>
    public static Vector2 WorldToRaDec(Vector3D position)
    {
        var v = AstroConstants.J2000EquatorFrameRotD * position;
        var a = Math.Atan2(-v.X, -v.Z) - (Math.PI / 2);
        if (a < 0)
            a += Math.Tau;
        var fromPole = Math.Atan2(Math.Sqrt((v.X * v.X) + (v.Z * v.Z)), v.Y);
        return new Vector2((float)(24 - (double.RadiansToDegrees(a) / 15)), (float)(90 - double.RadiansToDegrees(fromPole)));
    }

    /// <summary>From north over east, -180 to 180.</summary>
    public static double Azimuth(Vector3D position, QuaternionD observerRot)
    {
        var v = observerRot.Inverse() * position;
        return double.RadiansToDegrees(Math.Atan2(v.X, v.Z));
    }

    public static double Altitude(Vector3D position, Vector3D observerUp) => 90 - Angle(position, observerUp);

    /// <summary>On the turning body, -180 to 180.</summary>
    public static double Longitude(Vector3D position, QuaternionD planetLocalRotation)
    {
        var v = planetLocalRotation.Inverse() * position;
        return double.RadiansToDegrees(Math.Atan2(v.Z, v.X));
    }

    public static double Latitude(Vector3D position, QuaternionD planetLocalRotation) =>
        double.RadiansToDegrees(Math.Asin((planetLocalRotation.Inverse() * position).Normalized.Y));

    /// <summary>Radians to a direction.</summary>
    public static Vector3D Polar(double alpha, double theta) => new(-Math.Sin(alpha) * Math.Cos(theta), Math.Sin(theta), Math.Cos(alpha) * Math.Cos(theta));

    /// <summary>Degrees between two directions of any length (<see cref="Vector3D.Angle"/> answers in radians); exact for small angles too.</summary>
    public static double Angle(Vector3D a, Vector3D b) => double.RadiansToDegrees(Math.Atan2(Vector3D.Cross(a, b).Length, Vector3D.Dot(a, b)));

    /// <summary>0 to 127 for B-V from -0.5 to 3.5.</summary>
    public static byte ColorIndexFromBV(float bv) => (byte)Math.Clamp((bv + 0.5f) * 127 / 4, 0, 127);
    public static Color ColorFromBV(float bv) => _colorTableBV[ColorIndexFromBV(bv)];

    /// <summary>Kelvins of a star's surface.</summary>
    public static float TemperatureFromBV(float bv) => 4600 * ((1 / ((0.92f * bv) + 1.7f)) + (1 / ((0.92f * bv) + 0.62f)));

    /// <summary>In radii of the Sun, from how bright a star looks at its distance in parsecs.</summary>
    public static float StarRadius(float magnitude, float bv, float distance)
    {
        const float SunTemperature = 5800, SunMagnitude = 4.83f;
        var absolute = magnitude + (5 * (MathF.Log10(1 / distance) + 1));
        var warmth = SunTemperature / TemperatureFromBV(bv);

        // A magnitude is a factor of 2.51 in light, and the light grows with the square of the radius.
        return warmth * warmth * MathF.Pow(2.51f, (SunMagnitude - absolute) / 2);
    }

    public static Color HSV2Color(float hue, float saturation, float value)
    {
        if (saturation == 0)
            return new Color(value, value, value, value);
        var h = hue / 60;
        var i = (int)MathF.Floor(h);
        var f = h - i;
        var (p, q, t) = (value * (1 - saturation), value * (1 - (f * saturation)), value * (1 - ((1 - f) * saturation)));
        return i switch
        {
            0 => new Color(value, t, p),
            1 => new Color(q, value, p),
            2 => new Color(p, value, t),
            3 => new Color(p, q, value),
            4 => new Color(t, p, value),
            _ => new Color(value, p, q),
        };
    }

    /// <summary>Too faint for the bright star meshes.</summary>
    public static bool IsInSmallChain(Star star) => star.MagnitudeIndex < 3.35f;

    /// <summary>What the chosen brightness and the light of towns leave of a point.</summary>
    public static float SettingsFade(ISkySettings settings) =>
        ((settings.Brightness.Value * 0.5f) + 0.5f) * ((BortleInScale(settings.EstimatedLightPollution) * 0.5f) + 0.5f);

    /// <summary>Magnitude of the faintest star that the settings and the light of towns leave in a field of that many degrees.</summary>
    public static float FaintestStar(ISkySettings settings, double field)
    {
        // For the naked eye, from the wilds to the middle of a large city. Whoever zooms in takes up a telescope.
        ReadOnlySpan<float> nakedEye = [7.6f, 7.1f, 6.6f, 6.1f, 5.6f, 5.1f, 4.6f, 4.2f, 3.9f];
        const float ForHalfTheField = 1.7f;
        var pollution = Math.Clamp(settings.EstimatedLightPollution, 0, 1);
        if (pollution == 0)
            return settings.LimitMagnitude.Value;
        var x = pollution * (nakedEye.Length - 1);
        var i = Math.Min((int)x, nakedEye.Length - 2);
        return Math.Min(settings.LimitMagnitude.Value,
            float.Lerp(nakedEye[i], nakedEye[i + 1], x - i) + (ForHalfTheField * (float)Math.Max(Math.Log2(60 / field), 0)));
    }

    /// <summary>What a sky of that light pollution, 0 to 1, leaves of its faint lights.</summary>
    public static float BortleInScale(float lightPollution)
    {
        var x = Math.Clamp(lightPollution, 0, 1) * (_bortleToInScale.Length - 1);
        var i = (int)x;
        var scale = i + 1 < _bortleToInScale.Length ? float.Lerp(_bortleToInScale[i], _bortleToInScale[i + 1], x - i) : _bortleToInScale[i];
        return scale / _bortleToInScale[0];
    }

    /// <summary>Where a star stands in the scene, by its distance in parsecs.</summary>
    public static double Star3DDistance(double distanceInParsec) =>
        distanceInParsec == 0 ? StarMaxDistance : Math.Min(distanceInParsec * StarDistanceCoef, StarMaxDistance);

    /// <summary>How far a zoom scale has come: from none to the usual largest one, and from there on to the far end.</summary>
    public static float GetSmallScaleKoef(float scale) => Math.Clamp(scale / MAX_SCALE, 0, 1);
    public static float GetBigScaleKoef(float scale) => Math.Clamp((scale - MAX_SCALE) / (LARGE_SCALE - MAX_SCALE), 0, 1);

    public static float PixelSizeByRadius(double cameraHeight, double cameraTan, double radius, double distance) =>
        (float)(radius / distance * cameraHeight / cameraTan);
    public static float RadiusByPixelSize(double cameraHeight, double cameraTan, double distance, double pixelSize) =>
        (float)(cameraTan * pixelSize / cameraHeight * distance);

    /// <summary>Whether a disc reaches into the screen.</summary>
    public static bool IsVisible(Vector3D direction, QuaternionD rotation, double tan, double pixelSize)
    {
        var p = MathEx.WorldToScreenCenteredPoint(direction, rotation, tan);
        return p.Z > 0 && Math.Abs(p.X) - (SkyScreen.Width / 2.0) < pixelSize / 2 && Math.Abs(p.Y) - (SkyScreen.Height / 2.0) < pixelSize / 2;
    }

    private static Color[] MakeColors()
    {
        var colors = new Color[128];
        for (var k = 0; k + 1 < _colorKnots.Length; k++)
        {
            var (from, to) = (_colorKnots[k], _colorKnots[k + 1]);
            for (var i = from.Index; i <= to.Index; i++)
            {
                var t = (float)(i - from.Index) / (to.Index - from.Index);
                colors[i] = new Color(float.Lerp(from.R, to.R, t), float.Lerp(from.G, to.G, t), float.Lerp(from.B, to.B, t));
            }
        }
        return colors;
    }
}
