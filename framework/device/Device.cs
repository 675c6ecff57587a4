using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Facts about the machine that layout and effects depend on. Sizes and density are those of the window.</summary>
public static partial class Device
{
    private const float AssumedDpi = 160;
    private const float SmallestTabletInches = 4.7f;
    private const int StaticQuality = 100;
    private const int None = -1;

    private static float _dpi = None;
    private static bool? _isTablet;
    private static int _dynamicQuality = None;

    static Device() => Engine.OnReset(() =>
    {
        ResetDPI();
        _dynamicQuality = None;
        OnQualityChanged = null;
        GetDeviceAdditionalDescription = null;
    });

    public static event Action? OnQualityChanged;

    /// <summary>Dots per inch; 160 when the screen doesn't say.</summary>
    public static float Dpi => _dpi != None ? _dpi : _dpi = Screen.Dpi == 0 ? AssumedDpi : Screen.Dpi;

    /// <summary>Whether the shorter side has more than 4.7 inches: layouts for tablets show more beside one another.</summary>
    public static bool IsTablet => _isTablet ??= IsTabletSize(Screen.Width, Screen.Height, Dpi);

    public static bool IsSquare => IsSquareSize(Screen.Width, Screen.Height);
    public static bool IsPortrait => Screen.Width < Screen.Height;

    /// <summary>Whether the system shows another program in the same screen. On a desktop all have windows of their own.</summary>
    public static bool IsInSplitMode => false;

    /// <summary>Height divided by width.</summary>
    public static float Aspect => (float)Screen.Height / Screen.Width;

    public static string Model { get; } = RuntimeInformation.RuntimeIdentifier;
    public static string PlatformName { get; } = OperatingSystem.IsWindows() ? "WSA" : OperatingSystem.IsLinux() ? "Linux" : "MacOSX";
    public static Version OSVersion { get; } = Environment.OSVersion.Version;
    public static bool Is12HourFormat => DesktopClock.Is12Hour ?? SystemCulture.Is12Hour;

    /// <summary>The quality that the measured frame rate allows: 0 to 10, or -1 while nothing measures it.</summary>
    public static int DynamicQuality
    {
        get => _dynamicQuality;
        set
        {
            if (value == _dynamicQuality)
                return;
            _dynamicQuality = value;
            OnQualityChanged?.Invoke();
        }
    }

    /// <summary>How expensive effects may be: a larger number allows more.</summary>
    public static int Quality => _dynamicQuality != None ? _dynamicQuality : StaticQuality;

    /// <summary>Reads density and size class anew at their next use.</summary>
    public static void ResetDPI() => (_dpi, _isTablet) = (None, null);

    public static string GetVersionString() => $"{Versions.BundleId} {Versions.Version} {Versions.GitHash}";

    internal static bool IsTabletSize(int width, int height, float dpi) => dpi != 0 && Math.Min(width, height) / dpi > SmallestTabletInches;
    internal static bool IsSquareSize(int width, int height) => (float)Math.Min(width, height) / Math.Max(width, height) > 0.8f;
}
