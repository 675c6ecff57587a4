/*
 * Clicks a link with the program's own scheme in a page of the WebView. The address must reach the
 * view's OnUrlLoading handler, which returns true, and must not go to Platform.Opener.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class PageLinkTests
{
    [Fact]
    public void A_page_speaks_to_the_program_by_its_own_links()
    {
        using var stage = new Stage(draw: false);
        var (told, opened) = (new List<string>(), new List<string>());
        Platform.Opener = address =>
        {
            opened.Add(address);
            return true;
        };
        new SceneObject("Services").Add<ServiceInitializer>(it => it.Groups = [StartUp.Groups[0]]);
        var view = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<WebView>("view", it => it.OnUrlLoading = (_, address) =>
        {
            told.Add(address);
            return true;
        });
        view.Init();
        view.SetVisibility(true);
        view.LoadHtmlStringWithLocalHtmlResources("""<a href="noctovapro://settings?tab=1">Settings</a>""");
        // Loading the page may itself report an address; only what the click tells shall count.
        told.Clear();
        // The link becomes a button only when the page has been laid out, which takes some steps.
        Assert.True(stage.StepUntil(() => Utils.GetComponentsRecursively<HrefButton>(view.SceneObject).Count > 0));
        stage.Step(2);
        var link = Utils.GetComponentsRecursively<HrefButton>(view.SceneObject).Single().ScreenMiddle;
        stage.Click(link.X, link.Y);
        Assert.Equal(["noctovapro://settings?tab=1"], told);
        Assert.Empty(opened);
    }
}
