namespace Ostrel;

/// <summary>Shows nothing and logs what it was to show: for trying menus where no page matters.</summary>
public sealed class EditorWebViewImpl : IWebView
{
    public MessageLoadedHandler? MessageLoaded { get; set; }
    public Rect Frame { get; set; }
    public bool Visible { get; set; }
    public float Alpha { get; set; }

    public void Init(SceneObject gm) => Log.Info("Init");
    public void Destroy() => Log.Info("Destroy");

    public bool Load(string url)
    {
        Log.Info("Load: " + url);
        return true;
    }

    public bool LoadHTML(string html)
    {
        Log.Info("LoadHTML: " + html);
        return true;
    }
}
