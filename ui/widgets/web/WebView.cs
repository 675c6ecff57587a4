using System.Globalization;

namespace Ostrel;

/// <summary>A control in whose place a page is shown. The page follows it and hides with it.</summary>
public class WebView : Control
{
    /// <summary>An empty page.</summary>
    public const string Blank = "about:blank";

    private static int _count;

    private readonly string _id = (++_count).ToString(CultureInfo.InvariantCulture);
    private IWebView? _impl;
    private string _loadedUrl = "";

    // The page loaded last is a file that was written for it alone.
    private bool _isTMP;

    /// <summary>Asked before each page, and told what pages say.</summary>
    public OnUrlLoadingDelegate? OnUrlLoading { get; set; }

    public override bool IsScrollable => true;

    /// <summary>Comes by itself in the first frame. Whoever loads a page before calls it earlier.</summary>
    public void Init()
    {
        if (_impl != null)
            return;
        Log.Info("WebView init " + _id);
        _impl = CreateImpl(_id);
        _impl.Init(SceneObject);
        _impl.MessageLoaded = OnMessageLoaded;
    }

    public static IWebView CreateImpl(string id) => new PackagedWebViewImpl(id);

    /// <returns>False for an address that can't be shown.</returns>
    public bool LoadURL(string? url) => Load(url, isTemporary: false);

    public void SetVisibility(bool value) => _impl?.Visible = value;

    /// <summary>In pixels of the screen, from its upper left corner.</summary>
    public void SetRect(int left, int top, int width, int height) => _impl?.Frame = new(left, top, width, height);
    public void SetAlpha(float value) => _impl?.Alpha = value;

    public override void OnLayout()
    {
        base.OnLayout();
        _impl?.Frame = new(PixelPosition.X - (PixelSize.X / 2) + (Screen.Width / 2f), (Screen.Height / 2f) - (PixelPosition.Y + (PixelSize.Y / 2)),
            Math.Max(1, (int)PixelSize.X), Math.Max(1, (int)PixelSize.Y));
    }

    public override void OnDisableImplOstrel()
    {
        base.OnDisableImplOstrel();
        SetVisibility(false);
    }

    /// <param name="isTemporary">Its file goes with the next page.</param>
    internal bool Load(string? url, bool isTemporary)
    {
        if (string.IsNullOrEmpty(url))
        {
            Log.Info("WebView loadURL url is empty or null");
            return false;
        }

        if (url != Blank && url != _loadedUrl)
        {
            if (_isTMP)
                Utils.DeleteFileSafe(new Uri(_loadedUrl).LocalPath);
            (_loadedUrl, _isTMP) = (url, isTemporary);
        }

        return _impl?.Load(url) == true;
    }

    protected override void OnStart() => Init();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _impl?.Destroy();
        _impl = null;
    }

    private bool OnMessageLoaded(string id, string message) => OnUrlLoading?.Invoke(this, message) ?? true;
}
