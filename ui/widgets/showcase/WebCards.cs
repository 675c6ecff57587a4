using System.Collections;

namespace Ostrel;

/// <summary>A page on this machine, and the address of one on the web.</summary>
internal static class WebCards
{
    // The blocks of a page have margins of their own.
    private const float Margin = 20;

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var page = Add(scene, "Page", 220);
        page.LoadLocalURL(page.LocalHtmlUrl + "/night-vision.html");
        Add(scene, "Page on the web", 160).LoadURL("https://en.wikipedia.org/wiki/Night_sky");
        yield break;
    }

    private static WebView Add(Scene scene, string title, float height)
    {
        var view = Showcase.AddCard(scene, title, height).AddFilling<WebView>("page", it => (it.BorderMin, it.BorderMax) = (new(-Margin, 0), new(-Margin, 0)));
        view.Init();
        view.SetVisibility(true);
        return view;
    }
}
