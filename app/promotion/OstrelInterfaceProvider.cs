using Ostrel.Service.Ads;
using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro;

/// <summary>Shows the maker's own ads as dialogs: a text with one or two buttons, and with a picture where there is a dialog for that.</summary>
public sealed class OstrelInterfaceProvider(AlertManager alertManager) : IInterfaceProvider
{
    private const string Type = "adservice";

    // Pixels. Smaller ones would be blurred in the dialog.
    private const int LeastSide = 420;

    public IReadOnlyList<AdType> SupportedAdTypes { get; } = alertManager.IsImageAlertSupported ? [AdType.TextAd, AdType.ImageAd] : [AdType.TextAd];

    public bool ShowAd(IAd? ad, AdActionCompletionHandler completionHandler) => ad switch
    {
        TextAd text => ShowTextAd(text, completionHandler),
        ImageAd image => ShowImageAd(image, completionHandler),
        _ => false,
    };

    /// <summary>The last one that is large enough, or else the first.</summary>
    public MediaFile? AppropriateThumbnail(IReadOnlyList<MediaFile> thumbnails) =>
        thumbnails.LastOrDefault(static file => file is { Width: >= LeastSide, Height: >= LeastSide }) ?? thumbnails.FirstOrDefault();

    /// <summary>The button with that name in the dialog; none for the back key.</summary>
    private static AdAction? ButtonAdAction(string buttonName, IReadOnlyList<AdAction> actions) => buttonName switch
    {
        Alert.ButtonOk => actions[0],
        Alert.ButtonCancel => actions[Math.Min(1, actions.Count - 1)],
        _ => null,
    };

    private bool ShowTextAd(TextAd ad, AdActionCompletionHandler completionHandler) => ad.Actions is { Count: 1 or 2 } actions
        && alertManager.ShowAlert(Type, ad.Title, ad.Text, actions[0].Title, actions.ElementAtOrDefault(1)?.Title, backReport: true,
            button => completionHandler(ad, ButtonAdAction(button, actions)));

    private bool ShowImageAd(ImageAd ad, AdActionCompletionHandler completionHandler)
    {
        if (alertManager.IsAlertOpened || ad is not { Actions: { Count: > 0 } actions, Texture: { } texture })
            return false;

        // The dialog ends its picture, and others may hold this one.
        var picture = new Texture(texture.Width, texture.Height, texture.Format) { Name = texture.Name, Wrap = Wrap.Clamp };
        texture.Pixels().CopyTo(picture.Pixels());
        if (alertManager.ShowImageAlert(Type, ad.Title, ad.Text, picture, actions[0].Title, actions.ElementAtOrDefault(1)?.Title, backReport: true,
            button => completionHandler(ad, ButtonAdAction(button, actions))))
            return true;
        picture.Dispose();
        return false;
    }
}
