namespace Ostrel;

/// <summary>Shows the text of pages on this machine in the program's own look. Pages of the web open in the user's browser, when the user says so.</summary>
public sealed class PackagedWebViewImpl(string id) : IWebView
{
    // A page that sends on to the address behind it, which may be encoded.
    private const string Redirect = "Redirect.html?";
    private const string HtmlBase = "tmp.html";

    private WebPage? _webView;
    private bool _visible;

    // Counts the pages, since one that is still being read may have a successor.
    private int _page;

    public MessageLoadedHandler? MessageLoaded { get; set; }

    public Rect Frame
    {
        get => _webView?.Frame ?? default;
        set => _webView?.Frame = value;
    }

    public bool Visible
    {
        get => _webView is { IsRunning: true };
        set
        {
            if (_webView == null || _visible == value)
                return;
            _visible = value;
            _webView.SetActive(value);
        }
    }

    public float Alpha
    {
        get => _webView?.Alpha ?? 0;
        set => _webView?.Alpha = value;
    }

    private static string? OwnStart => AppIds.Instance.SelfScheme is { Length: > 0 } scheme ? scheme + "://" : null;

    public void Init(SceneObject gm)
    {
        if (_webView != null)
            return;
        _webView = Resources.Load<Template>("Templates/Interface/WebPage")!.Create(gm).Get<WebPage>()!;
        _webView.SceneObject.Active = false;
        _webView.LinkOpened = Follow;
    }

    /// <summary>The page ends with its object.</summary>
    public void Destroy() { }

    public bool Load(string url)
    {
        if (_webView == null)
            return false;
        if (url == WebView.Blank)
        {
            _page++;
            _webView.Clear();
            return false;
        }

        if (AddressOf(url) is not { } address)
            return false;
        if (!address.IsFile)
        {
            if (Ask(address.AbsoluteUri))
            {
                _page++;
                _webView.ShowAddress(address);
            }

            return true;
        }

        if (Utils.ReadAllTextSafe(address.LocalPath) is not { } html)
            return false;
        if (Ask(url))
            Show(html, address);
        return true;
    }

    public bool LoadHTML(string html)
    {
        if (_webView == null)
            return false;
        Show(html, new Uri(Path.Combine(LocalHtmlWebViewExtensions.LocalFolder, HtmlBase)));
        return true;
    }

    /// <summary>Of a page on the web, or of a file in the folder of local pages; none for anything else.</summary>
    private static Uri? AddressOf(string url)
    {
        if (url.IndexOf(Redirect, StringComparison.Ordinal) is >= 0 and var at && (at == 0 || url[at - 1] == '/'))
        {
            url = url[(at + Redirect.Length)..];
            if (!IsWeb(url))
                url = Uri.UnescapeDataString(url);
            return IsWeb(url) && Uri.TryCreate(url, UriKind.Absolute, out var next) ? next : null;
        }

        if (!Uri.TryCreate(url, UriKind.Absolute, out var address))
            return null;
        var isShown = address.IsFile ? address.Host.Length == 0 && IsLocalPage(address.LocalPath) : IsWeb(url);
        return isShown ? address : null;
    }

    private static bool IsWeb(string url) =>
        url.StartsWith("https://", StringComparison.OrdinalIgnoreCase) || url.StartsWith("http://", StringComparison.OrdinalIgnoreCase);

    private static bool IsLocalPage(string path) =>
        Path.GetFullPath(path).StartsWith(LocalHtmlWebViewExtensions.LocalFolder + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Reads the page beside the frames.</summary>
    private void Show(string html, Uri address)
    {
        var (page, own) = (++_page, OwnStart);
        Task.Run(() =>
        {
            try
            {
                var blocks = HtmlReader.Read(html, link => TargetOf(link, address, own));
                Dispatcher.Add(() =>
                {
                    if (page == _page && _webView.IsAlive())
                        _webView!.ShowText(blocks);
                });
            }
            catch (Exception e)
            {
                Log.Error($"{address} can't be read: {e.Message}");
            }
        });
    }

    /// <summary>Links lead to the web, into a letter, to other local pages and into the program. No page may name a file.</summary>
    private static string? TargetOf(string link, Uri page, string? own)
    {
        link = link.Trim();
        if (own != null && link.StartsWith(own, StringComparison.Ordinal))
            return link;
        if (link.StartsWith('#') || link.StartsWith('/'))
            return null;
        if (Uri.TryCreate(link, UriKind.Absolute, out var address))
            return IsWeb(link) || address.Scheme == Uri.UriSchemeMailto ? address.AbsoluteUri : null;
        return Uri.TryCreate(page, link, out address) && address.IsFile && IsLocalPage(address.LocalPath) ? address.AbsoluteUri : null;
    }

    private void Follow(string link)
    {
        if (OwnStart is { } own && link.StartsWith(own, StringComparison.Ordinal))
        {
            if (link.Length > own.Length)
                Ask(link);
        }
        else if (link.StartsWith("file:", StringComparison.Ordinal))
            Load(link);
        else if (Ask(link))
            Platform.Open(link);
    }

    private bool Ask(string address) => MessageLoaded?.Invoke(id, address) ?? true;
}
