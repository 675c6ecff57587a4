namespace Ostrel;

/// <summary>What shows the pages of a <see cref="WebView"/>: it lies over the interface at a place on the screen.</summary>
public interface IWebView
{
    /// <summary>Asked before each page, and told what pages say.</summary>
    MessageLoadedHandler? MessageLoaded { get; set; }

    /// <param name="gm">Lives as long as the view.</param>
    void Init(SceneObject gm);
    void Destroy();

    /// <returns>False for an address that can't be shown.</returns>
    bool Load(string url);
    bool LoadHTML(string html);

    /// <summary>In pixels of the screen; here y goes down from its upper edge.</summary>
    Rect Frame { get; set; }

    /// <summary>False at first.</summary>
    bool Visible { get; set; }

    /// <summary>From 0 to 1.</summary>
    float Alpha { get; set; }
}
