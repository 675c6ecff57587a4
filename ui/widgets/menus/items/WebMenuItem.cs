namespace Ostrel;

/// <summary>A page inside a menu. It is loaded anew whenever the menu's page opens.</summary>
/// <param name="name">With <paramref name="needRequest"/>, the setting that has the address. The controller is asked under it before each page.</param>
/// <param name="isLocal">The address is that of a page among the local ones.</param>
public sealed class WebMenuItem(string? url, string? name, bool isLocal, bool needRequest, string? templateName) : MenuItem(templateName ?? "ListItemWebView")
{
    private WebView? _webView;
    private bool _isVisible = true, _opensOwn;

    /// <summary>All pages of a menu are shown and hidden together.</summary>
    public override string Name => "Web";

    public override bool IsVisible
    {
        get => _isVisible;
        set
        {
            _isVisible = value;
            if (!value)
                _webView?.SetVisibility(false);
        }
    }

    /// <summary>Hidden, it keeps its room.</summary>
    public override float Space => InitialHeight(Row);

    public override void Open()
    {
        IsVisible = Controller?.IsItemVisible(Name) != false;
        _webView?.SetVisibility(_isVisible);
        if (_isVisible)
            OpenUrl(url);
    }

    public override void Close() => _webView?.SetVisibility(false);

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.MouseControl = false;
        _webView = Utils.GetComponentsRecursively<WebView>(row.SceneObject).FirstOrDefault();
        if (_webView == null)
            return;
        _webView.Init();
        _webView.SetVisibility(false);
        (_webView.OnUrlLoading, _webView.MouseControl) = (OnUrlLoading, true);
    }

    private void OpenUrl(string? address)
    {
        if (!_webView.IsAlive())
            return;
        if (needRequest)
            address = Controller!.GetValue<string>(name);
        _opensOwn = true;
        if (!(isLocal ? _webView!.LoadLocalURL($"{_webView.LocalHtmlUrl}/{address}") : _webView!.LoadURL(address)))
            Log.Error($"WebMenuItem: Can't parse url: {address}");
        _opensOwn = false;
    }

    /// <summary>From a page that the controller refuses it goes back to its own. If that is refused too, nothing is left to show.</summary>
    private bool OnUrlLoading(WebView who, string address)
    {
        if (!needRequest)
            return true;
        try
        {
            if (Controller!.PerformResultAction(name, address))
                return true;
        }
        catch (Exception e)
        {
            Log.Error($"MenuItem.OnUrlLoading: can't PerformResultAction: {address}: {e.Message}");
            return true;
        }

        if (_opensOwn)
            who.LoadURL(WebView.Blank);
        else
            Dispatcher.Add(() => OpenUrl(url));
        return false;
    }
}
