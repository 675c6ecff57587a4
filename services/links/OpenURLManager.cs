namespace Ostrel.Service.Links;

/// <summary>The one way for addresses in both directions: those that open the program, and those that it opens.</summary>
/// <remarks>Belongs to the main thread, except what says otherwise.</remarks>
public sealed partial class OpenURLManager : Singleton<OpenURLManager>
{
    /// <summary>Links that begin with it open this program.</summary>
    public const string OwnScheme = "noctovapro";

    private readonly HashSet<OpenedByURLEventHandler> _subscribers = [];

    // What nobody has carried out; the next subscriber is asked.
    private readonly HashSet<string> _waiting = [];
    private InstallReferrerManager? _installReferrer;
    private string? _last;

    /// <summary>A link came from outside. Whoever answers true has carried it out. Any thread.</summary>
    public event OpenedByURLEventHandler OpenedByURL
    {
        add => Dispatcher.Add(() =>
        {
            _subscribers.Add(value);
            foreach (var url in _waiting.ToArray())
                if (value(url))
                    _waiting.Remove(url);
        });
        remove => Dispatcher.Add(() => _subscribers.Remove(value));
    }

    /// <summary>A desktop has no page of settings for one program.</summary>
    public static bool CanOpenSettings => false;
    public static bool CanOpenLanguageSettings => false;

    public static bool OpenSettings() => Platform.OpenSettings();

    /// <summary>
    /// Hands a page or a letter to the program that the user has chosen for it, and a link to the program of the maker's that is here. Nothing else is
    /// opened: it could start any program.
    /// </summary>
    public static void OpenURL(string url)
    {
        if (!Platform.Open(url, AppIds.Instance.AppByURLScheme(AppIds.Instance.SchemeByURL(url)) is { IsInstalled: true } app ? app.Scheme : null))
            Log.Warning($"This address isn't opened: {Shorten(url)}");
    }

    /// <summary>Pages have no place inside the program.</summary>
    public static bool OpenURLInside(string url) => false;

    /// <summary>Whether the program of the maker's that such links open is here.</summary>
    public static bool CanOpenURL(string url) => url.IndexOf("://", StringComparison.Ordinal) is > 0 and var end && IsInstalled(url[..end]);

    /// <summary>The same for a scheme alone.</summary>
    internal static bool IsInstalled(string scheme) =>
        scheme.Equals(OwnScheme, StringComparison.OrdinalIgnoreCase) || AppIds.Instance.AppByURLScheme(scheme) is { IsInstalled: true };

    /// <summary>Takes a link with which the desktop has started the program. What the link of a page means only the server knows. Any thread.</summary>
    public static void OnOpenedNativeByURL(string? url, string? sourceApplication)
    {
        if (string.IsNullOrEmpty(url))
            return;
        if (!IsLink(url))
        {
            Log.Warning($"This link opens nothing: {Shorten(url)}");
            return;
        }

        Log.Info($"OpenURLManager.OnOpenedNativeByURL: url: {url}, app: {sourceApplication}");
        if (url.StartsWith("http", StringComparison.OrdinalIgnoreCase))
            Dispatcher.Add(() => Instance?._installReferrer?.RegisterAppOpenWithDeepLink(url));
        else
            OnOpenedByURL(url, sourceApplication);
    }

    /// <summary>Takes a link for the subscribers; the newest one waits for the first of them. Any thread.</summary>
    public static void OnOpenedByURL(string? url, string? sourceApplication)
    {
        if (string.IsNullOrEmpty(url))
            return;
        Dispatcher.Add(() =>
        {
            if (Instance is not { } manager)
                return;
            manager._last = url;
            manager.Deliver();
        });
    }

    protected override void OnCreate()
    {
        Dispatcher.Instance?.Ensure();
        _installReferrer = new();
        _installReferrer.InstalledByURL += InstallReferrerOnInstalledByURL;
        _installReferrer.Init();
        Task.Run(static () => DesktopEntries.RegisterScheme(OwnScheme));
    }

    protected override void OnUpdate()
    {
        if (Platform.TakeLink() is { } link)
            OnOpenedNativeByURL(link, null);
        Deliver();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _installReferrer?.InstalledByURL -= InstallReferrerOnInstalledByURL;
    }

    private static void InstallReferrerOnInstalledByURL(string url)
    {
        Log.Info($"OpenURLManager.InstallReferrerOnInstalledByURL: {url}");
        OnOpenedByURL(url, null);
    }

    private void Deliver()
    {
        if (_last is not { } url || _subscribers.Count == 0)
            return;
        _last = null;
        var isDone = false;
        foreach (var subscriber in _subscribers.ToArray())
            isDone |= subscriber(url);
        if (!isDone)
            _waiting.Add(url);
    }
}
