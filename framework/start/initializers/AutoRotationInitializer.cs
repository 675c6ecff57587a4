namespace Ostrel.Initializer;

/// <summary>Tells which way the window stands. A window is turned by resizing it, and both ways are always allowed.</summary>
public sealed class AutoRotationInitializer
{
    // Points of the longer side from which a device may be turned.
    private const float LeastLength = 640;

    // A window keeps exactly the distances that the platform asks for.
    public AutoRotationInitializer() => SafeZones.CustomDesignInsetsFactor = () => new Insets(1, 1, 1, 1);

    public static bool IsLandscapeSupported => Math.Max(Screen.Width, Screen.Height) / Utils.WindowScale(1) >= LeastLength;
    public static bool IsVertical => Device.IsPortrait;
}
