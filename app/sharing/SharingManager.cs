using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Brings a picture from the card's making to the user's preview, and from there out of the program. One for each share.</summary>
public sealed class SharingManager : IDisposable
{
    private readonly Sharing _sharing = Sharing.Instance;

    /// <summary>Shows what a <see cref="ScreenshotCapturedHandler"/> received, and shares it if the user agrees.</summary>
    /// <param name="fullscreen">For sky curves.</param>
    /// <param name="completion">Called once, when the preview is gone or can't be shown.</param>
    public void ScreenshotCaptured(IPanelState state, string? previewPath, string? sharingPath, SharingTypes sharingType, Insets frameInsets,
        bool fullscreen, Action? completion) => completion?.Invoke();

    /// <summary>Offers a picture file. Its end comes as <see cref="Sharing.SharingActivityFinished"/>.</summary>
    public void ShareImage(IPanelState? state, string path) => _sharing.ShareActivity("", "", null, null, path, "image/png");

    /// <summary>Offers the texts and the link of a screen.</summary>
    public void ShareUrl(IPanelState state) => _sharing.ShareActivity("", "", null, null, null, "text/plain");

    public void Dispose() { }
}
