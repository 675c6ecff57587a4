namespace Ostrel.Orvid;

/// <summary>Finds the camera that looks at the sky, and opens it.</summary>
public static class CameraFeedFactory
{
    /// <summary>
    /// One that faces away from the user; else the last one of unknown side, since what is plugged in is found after what is built in.
    /// Never one that faces the user.
    /// </summary>
    public static string? DeviceName
    {
        get
        {
            var devices = Platform.Cameras.Devices;
            return (devices.FirstOrDefault(device => device.FacesAway) ?? devices.LastOrDefault(device => !device.FacesUser))?.Name;
        }
    }

    public static ICameraFeed? Create(string deviceName, int requestedWidth, int requestedHeight) =>
        Find(deviceName) is { } device ? new RealCameraFeed(device, requestedWidth, requestedHeight) : null;

    /// <param name="deviceName">None gives null, as an unknown one does.</param>
    /// <param name="filter">Without squares, and without what is larger than a texture can be.</param>
    public static IReadOnlyList<CameraSize>? GetAvailableResolutions(string? deviceName, bool filter)
    {
        if (string.IsNullOrEmpty(deviceName) || Find(deviceName) is not { } device)
            return null;
        return filter ? Usable(device.Sizes) : device.Sizes;
    }

    internal static IReadOnlyList<CameraSize> Usable(IEnumerable<CameraSize> sizes) =>
        [.. sizes.Where(size => size.Width != size.Height && Math.Max(size.Width, size.Height) <= Gpu.MaxTextureSize)];

    private static CameraDevice? Find(string deviceName) => Platform.Cameras.Devices.FirstOrDefault(device => device.Name == deviceName);
}
