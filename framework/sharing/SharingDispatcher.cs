/*
 * Hands results that arrive as text to the Sharing object that added this component and set itself
 * here. An instance callback gives its namesake in Sharing to Tell, which logs the name, parses
 * the number and calls on within the same call.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>Takes the results of ways out that only know this object's name. They come as numbers of <see cref="SharingResult"/>.</summary>
public sealed class SharingDispatcher : Component
{
    public Sharing Sharing { get; set; } = null!;

    public void SharingEmailCallback(string result) => Tell(Sharing.SharingEmailCallback, result);
    public void SharingTwitterCallback(string result) => Tell(Sharing.SharingTwitterCallback, result);
    public void SharingFacebookCallback(string result) => Tell(Sharing.SharingFacebookCallback, result);
    public void SharingInstagramCallback(string result) => Tell(Sharing.SharingInstagramCallback, result);
    public void SharingGalleryCallback(string result) => Tell(Sharing.SharingGalleryCallback, result);

    public static void OpenStoreCallback(string result) => Log.Info(nameof(OpenStoreCallback));

    public void SharingActivityCallback(string result) => Tell(Sharing.SharingActivityCallback, result);

    private static void Tell(Action<SharingResult> callback, string result)
    {
        Log.Info(callback.Method.Name);
        callback(Parse(result));
    }

    /// <summary>
    /// The number is the position in the enum: "0" is Success, "3" is Denied. The cast checks no
    /// range, and text that is no number throws.
    /// </summary>
    private static SharingResult Parse(string result) => (SharingResult)short.Parse(result, CultureInfo.InvariantCulture);
}
