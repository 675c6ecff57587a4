namespace Ostrel.Service.Links;

/// <inheritdoc cref="IInternalLaunchManager"/>
public sealed class InternalLaunchManager : IInternalLaunchManager
{
    private const string Self = "self";

    public OpenedByURLEventHandler? RedirectInternalURL { get; set; }

    public void OpenUrl(string url, string? source, string? linkIdentifier, string analyticEventCategory, string campaignTag)
    {
        if (url.StartsWith(Self + "://", StringComparison.OrdinalIgnoreCase))
            url = OpenURLManager.OwnScheme + url[Self.Length..];
        if (url.StartsWith(OpenURLManager.OwnScheme + "://", StringComparison.OrdinalIgnoreCase))
            RedirectInternalURL?.Invoke(url);
        else
            OpenURLManager.OpenURL(url);
    }
}
