using Ostrel.Service.Media;

namespace Ostrel.Service.Ads;

/// <summary>Puts the maker's own ads on the screen.</summary>
public interface IInterfaceProvider
{
    IReadOnlyList<AdType> SupportedAdTypes { get; }

    /// <returns>False when it isn't shown; nobody hears of its end then.</returns>
    bool ShowAd(IAd? ad, AdActionCompletionHandler completionHandler);

    /// <summary>The size that suits the screen.</summary>
    MediaFile? AppropriateThumbnail(IReadOnlyList<MediaFile> thumbnails);
}
