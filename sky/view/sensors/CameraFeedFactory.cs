namespace Ostrel.Orvid;

/// <summary>Finds the camera that looks at the sky, and opens it.</summary>
public static class CameraFeedFactory
{
    private const string StandInName = "stand-in";

    static CameraFeedFactory() => Engine.OnReset(static () => StandIn = null);

    /// <summary>Takes the place of all cameras: for tests, and for machines without one.</summary>
    public static ICameraFeed? StandIn { get; set; }

    /// <summary>
    /// One that faces away from the user; else the last one of unknown side, since what is plugged in is found after what is built in.
    /// Never one that faces the user.
    /// </summary>
    public static string? DeviceName
    {
        get
        {
            if (StandIn != null)
                return StandInName;
            var devices = Platform.Cameras.Devices;
            return (devices.FirstOrDefault(device => device.FacesAway) ?? devices.LastOrDefault(device => !device.FacesUser))?.Name;
        }
    }

    public static ICameraFeed? Create(string deviceName, int requestedWidth, int requestedHeight) => deviceName == StandInName ? StandIn
        : Find(deviceName) is { } device ? new RealCameraFeed(device, requestedWidth, requestedHeight) : null;

    /// <param name="deviceName">None gives null, as an unknown one does.</param>
    /// <param name="filter">Without squares, and without what is larger than a texture can be.</param>
    public static IReadOnlyList<CameraSize>? GetAvailableResolutions(string? deviceName, bool filter)
    {
        if (string.IsNullOrEmpty(deviceName) || Find(deviceName) is not { } device)
            return null;
        return filter ? Usable(device.Sizes) : device.Sizes;
    }

    /// <summary>Of the sizes that a camera has. In any other its pictures would come stretched.</summary>
    public static (int Width, int Height) NearestSize(IReadOnlyList<CameraSize> sizes, (int Width, int Height) wanted)
    {
        if (sizes.Count == 0 || sizes.Any(size => (size.Width, size.Height) == wanted))
            return wanted;
        var near = sizes.MinBy(size => Math.Abs(size.Pixels - (wanted.Width * wanted.Height)));
        return (near.Width, near.Height);
    }

    internal static IReadOnlyList<CameraSize> Usable(IEnumerable<CameraSize> sizes) =>
        [.. sizes.Where(size => size.Width != size.Height && Math.Max(size.Width, size.Height) <= Gpu.MaxTextureSize)];

    private static CameraDevice? Find(string deviceName) => Platform.Cameras.Devices.FirstOrDefault(device => device.Name == deviceName);
}
