/*
 * Shows one article below a navigation bar and shares it on request. SetState passes the article
 * to InfoControl and keeps it, so that the click handler wired in OnCreate knows what to share.
 */
using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <summary>An article in the panel, with a button that shares it.</summary>
public sealed class NewsFeedDetailView : Control
{
    private NewsFeedItem? _item;
    private Button? _shareButton;

    // From the template.
    public NewsFeedDetailInfo InfoControl { get; set; } = null!;
    public NavigationBar Bar { get; set; } = null!;

    public void SetState(NewsFeedItem item, bool isExternalLaunch)
    {
        _item = item;
        InfoControl.SetNews(item, isExternalLaunch);
        // The button is looked up in OnCreate; before that, or in a bar without one, nothing
        // happens here.
        _shareButton?.SetActive(item.CanBeShared);
    }

    /// <summary>Nobody sees it any more.</summary>
    public void InfoClosed()
    {
        InfoControl.DestroyNewsBlocks();
        InfoControl.DestroyCopyright();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Has to come before the lookup below, which searches the objects the bar makes from its
        // templates.
        Bar.ForceInit();
        _shareButton = Bar.SceneObject.Find("DetailNavigationRight")?.Find("ShareButton")?.Get<Button>();
        _shareButton?.OnButtonClick = _ =>
        {
            ServiceInitializer.Instance<IAudio>()?.PlayClick();
            if (_item != null)
                NewsText.Share(_item);
        };
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }
}
