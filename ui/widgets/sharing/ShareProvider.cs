namespace Ostrel;

/// <summary>What only the program knows and sharing in the toolkit may ask for. Until it sets a function the answers are neutral.</summary>
public static class ShareProvider
{
    static ShareProvider() => Engine.OnReset(() =>
        (GetScreenshotCamerasImpl, GetSharingMessageLinkImpl, GetSharingMessageTagImpl) = (null, null, null));

    public delegate List<Camera>? GetScreenshotCamerasDelegate();
    public delegate string? GetSharingMessageLinkDelegate();

    /// <summary>The cameras whose pictures make up a screenshot.</summary>
    public static GetScreenshotCamerasDelegate? GetScreenshotCamerasImpl { get; set; }

    /// <summary>The link in a shared message.</summary>
    public static GetSharingMessageLinkDelegate? GetSharingMessageLinkImpl { get; set; }

    /// <summary>The tag in a shared message.</summary>
    public static GetSharingMessageLinkDelegate? GetSharingMessageTagImpl { get; set; }

    public static List<Camera>? GetScreenshotCameras() => GetScreenshotCamerasImpl?.Invoke();

    /// <summary>A function that answers none is taken at its word.</summary>
    public static string? GetSharingMessageLink() => GetSharingMessageLinkImpl is { } link ? link() : "";

    /// <inheritdoc cref="GetSharingMessageLink"/>
    public static string? GetSharingMessageTag() => GetSharingMessageTagImpl is { } tag ? tag() : "";
}
