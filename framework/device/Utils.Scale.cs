namespace Ostrel;

// Sizes in the interface are given in points. A control takes the small or the big scale (type 0 or 1), which turns points into device pixels.
public static partial class Utils
{
    // 1080 pixels at scale 1.
    private const float SmallSquareInches = 1080 / 96f;

    private static readonly float[] _notRoundedScales = new float[2];
    private static readonly float[] _roundedScales = new float[2];

    static Utils() => Engine.OnReset(() => SupportedScales = [1, 1.5f, 2, 3, 4]);

    /// <summary>The scales that the interface is drawn for, smallest first.</summary>
    public static IReadOnlyList<float> SupportedScales
    {
        get;
        set
        {
            field = value;
            ResetPixelScale();
        }
    } = [1, 1.5f, 2, 3, 4];

    public static float DeviceDPI => Device.Dpi;
    public static float DeviceSmallScale => SmallScale(Screen.Width, Screen.Height, Device.Dpi);
    public static float DeviceBigScale => BigScale(Screen.Width, Screen.Height, Device.Dpi);

    /// <summary>Device pixels per point for controls of the small (0) or big (1) type.</summary>
    public static float WindowScale(int type)
    {
        var scale = _roundedScales[type];
        return scale != 0 ? scale : ComputePixelScale(type);
    }

    private static float NotRoundedWindowScale(int type)
    {
        if (_notRoundedScales[type] == 0)
        {
            var (small, big) = (DeviceSmallScale, DeviceBigScale);
            (_notRoundedScales[0], _notRoundedScales[1]) = (Math.Min(small, big), big);
        }
        return _notRoundedScales[type];
    }

    public static float RoundPixelScale(int type) => Rounded(NotRoundedWindowScale(type));

    /// <summary>Computes the scales anew at their next use.</summary>
    public static void ResetPixelScale()
    {
        Array.Clear(_notRoundedScales);
        Array.Clear(_roundedScales);
    }

    /// <summary>1 for 768 pixels at 132 dots an inch. Three quarters of it follow the density, one quarter the pixels of the shorter side.</summary>
    internal static float SmallScale(int width, int height, float dpi)
    {
        if (dpi == 0)
            return 1;
        var shorter = Math.Min(width, height);
        return (0.25f * (shorter / 768f) + 0.25f * (3 * dpi / 132)) * SquareFactor(width, height, dpi);
    }

    /// <summary>An element of 24 points is 0.375 cm high on a screen 4.987 cm wide, and a fortieth of a centimetre more for each further centimetre.</summary>
    internal static float BigScale(int width, int height, float dpi)
    {
        if (dpi == 0)
            return 1.5f;
        var shorterCentimetres = Math.Min(width, height) / dpi * 2.54f;
        return dpi * (0.375f + 0.024512308f * (shorterCentimetres - 4.987f)) / 2.54f / 24 * SquareFactor(width, height, dpi);
    }

    /// <summary>Rounded as on a screen of scale 1, so that twice the pixels on twice the density show the same.</summary>
    private static float Rounded(float scale) => Rounded(scale, Screen.Scale);
    private static float Rounded(float scale, float window) => window * Nearest(SupportedScales, scale / window);

    /// <summary>The supported scale nearest by ratio; of two equally near ones the smaller.</summary>
    internal static float Nearest(IReadOnlyList<float> supported, float scale)
    {
        var best = supported[0];
        foreach (var candidate in supported)
            if (Ratio(candidate, scale) < Ratio(best, scale))
                best = candidate;
        return best;
    }

    private static float Ratio(float a, float b) => a > b ? a / b : b / a;

    // Small square windows have little room for either.
    private static float SquareFactor(int width, int height, float dpi) =>
        Device.IsSquareSize(width, height) && Math.Min(width, height) / dpi < SmallSquareInches ? 0.5f : 1;

    private static float ComputePixelScale(int type)
    {
        _roundedScales[0] = RoundPixelScale(0);
        _roundedScales[1] = RoundPixelScale(1);
        Log.Info(FormattableString.Invariant($"roundedPixelScale({type}):{_roundedScales[type]}"));
        CrashReporterHelper.SetCustomKey("pixelScale",
            FormattableString.Invariant($"small={_roundedScales[0]}, big={_roundedScales[1]}, Device DPI={Device.Dpi}"));
        return _roundedScales[type];
    }
}
