using System.Globalization;

namespace Ostrel;

/// <summary>Takes the results of ways out that only know this object's name. They come as numbers of <see cref="SharingResult"/>.</summary>
public sealed class SharingDispatcher : Component
{
    public Sharing sharing { get; set; } = null!;

    public void SharingEmailCallback(string result) => Tell(SharingMode.Email, result, nameof(SharingEmailCallback));
    public void SharingTwitterCallback(string result) => Tell(SharingMode.Twitter, result, nameof(SharingTwitterCallback));
    public void SharingFacebookCallback(string result) => Tell(SharingMode.Facebook, result, nameof(SharingFacebookCallback));
    public void SharingInstagramCallback(string result) => Tell(SharingMode.Instagram, result, nameof(SharingInstagramCallback));
    public void SharingGalleryCallback(string result) => Tell(SharingMode.Gallery, result, nameof(SharingGalleryCallback));

    public static void OpenStoreCallback(string result) => Log.Info(nameof(OpenStoreCallback));

    public void SharingActivityCallback(string result)
    {
        Log.Info(nameof(SharingActivityCallback));
        sharing.SharingActivityCallback(Parse(result));
    }

    private void Tell(SharingMode mode, string result, string name)
    {
        Log.Info(name);
        sharing.Finish(mode, Parse(result));
    }

    private static SharingResult Parse(string result) => (SharingResult)short.Parse(result, CultureInfo.InvariantCulture);
}
