using System.Numerics;

namespace Ostrel.Sky;

// What the Moon before the Sun makes of the day. The eye follows the falling light until the last bead; then it is night within half a minute.
public sealed partial class AtmosphereModel
{
    // The share of light that is left in the middle of the deepest eclipse.
    private const float LeastLight = 0.0001f;

    // As bright as the eye takes a sky that gets a hundredth of its light.
    private const float DimmestDay = 0.02f;

    // The sky while the Sun is gone: the zenith of a dusk with the Sun 8 degrees down, and daylight from beyond the shadow all round the horizon.
    private static readonly Vector3 _totalZenith = new(0.102f, 0.141f, 0.267f), _totalHorizon = new(0.42f, 0.2f, -0.12f);

    /// <summary>What daylight an eclipse seems to leave before it is total.</summary>
    public float DaylightLeft => Math.Max(EclipseFactor, DimmestDay);

    /// <summary>How far the night of a total eclipse has come, 0 to 1.</summary>
    public float Totality { get; private set; }

    /// <summary>The share of the Sun's disc left, from the angle between the centres of Sun and Moon and their diameters, all in radians.</summary>
    public static float Eclipse(double distance, double sunSize, double moonSize) =>
        Math.Max(SunSurface.FreeShare(sunSize / 2, moonSize / 2, distance), LeastLight);

    private static float TotalityAt(float left) => MathEx.Smooth(1, 0, SunSurface.LastHalfMinute(left - LeastLight));

    private static Vector3 InTotality(float height) =>
        (_totalZenith * (1 + (0.35f * MathF.Exp(-3 * height)))) + (_totalHorizon * MathF.Exp(-9 * height));
}
