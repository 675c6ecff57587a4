using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <summary>An article in the panel, with a button that shares it.</summary>
public sealed class NewsFeedDetailView : Control
{
    private NewsFeedItem? _item;
    private Button? _shareButton;

    // From the template.
    public NewsFeedDetailInfo _infoControl { get; set; } = null!;
    public NavigationBar _bar { get; set; } = null!;

    public void SetState(NewsFeedItem item, bool isExternalLaunch)
    {
        _item = item;
        _infoControl.SetNews(item, isExternalLaunch);
        _shareButton?.SetActive(item.CanBeShared);
    }

    /// <summary>Nobody sees it any more.</summary>
    public void InfoClosed()
    {
        _infoControl.DestroyNewsBlocks();
        _infoControl.DestroyCopyright();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _bar.ForceInit();
        _shareButton = _bar.SceneObject.Find("DetailNavigationRight")?.Find("ShareButton")?.Get<Button>();
        _shareButton?.OnButtonClick = _ =>
        {
            ServiceInitializer.Instance<IAudio>()?.PlayClick();
            if (_item != null)
                NewsText.Share(_item);
        };
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }
}
