/*
 * Lays out one article as the rows of a scrolling list: the head with title, date and buttons, the
 * picture, the text blocks and at last the credits. SetNews clears what the former article left,
 * makes the new blocks, links and credits, and then calls Begin. Fit works out the heights for a
 * width, and GetItemSpace hands them to the list. CreateItem makes nothing, it returns controls
 * that exist already: head and picture come from the template and are reused, while blocks and
 * credits belong to one article and are destroyed with it.
 */
using System.Numerics;
using Ostrel.Interface.Blocks;
using Ostrel.Interface.Media;
using Ostrel.Markdown;
using Ostrel.NoctovaPro;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <summary>The article itself: title, date and two buttons, then its picture, its text and whom it is owed to.</summary>
public sealed class NewsFeedDetailInfo : ReadingList
{
    private const int BeforeItemCount = 2, MostActions = 2;

    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly IMediaDataProvider? _mediaDataProvider = ServiceInitializer.Instance<IMediaDataProvider>();
    /// <summary>
    /// A null entry keeps its place with a height of 0, so that row numbers and list stay in step.
    /// </summary>
    private readonly List<InfoBlock?> _infoBlockViews = [];
    private NewsFeedItem? _item;
    private bool _isExternalLaunch;
    private Control? _copyrightControl;
    private SpriteText? _copyrightText;
    /// <summary>
    /// Written in Fit, read in GetItemSpace; they hold for the width that was fitted last.
    /// </summary>
    private float _headHeight, _pictureHeight, _copyrightHeight;

    // From the template.
    public Control ViewItemControl { get; set; } = null!;

    /// <summary>Holds title and date.</summary>
    public Control TextControl { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public SpriteText Date { get; set; } = null!;
    public TwoButtonsContainer ButtonsContainer { get; set; } = null!;
    public Control PictureControl { get; set; } = null!;
    public Scaler Picture { get; set; } = null!;
    public MediaPicture MediaPicture { get; set; } = null!;
    public Template CopyrightItemTemplate { get; set; } = null!;

    /// <summary>The picture's height for a width of 1.</summary>
    public float ImageAspect { get; set; } = 0.5625f;
    public BlockSpacing Spacing { get; set; } = null!;

    /// <summary>By their names in the article.</summary>
    public Dictionary<string, Template> Icons { get; set; } = [];

    protected override float UsualInset => SafeZones.GetInterfaceSafeZoneInsets().Bottom / PixelScale;

    /// <summary>
    /// Shows an article in place of the former one. With isExternalLaunch it is also shown anew
    /// when the provider reports a change to it.
    /// </summary>
    public void SetNews(NewsFeedItem article, bool isExternalLaunch)
    {
        DestroyNewsBlocks();
        DestroyCopyright();
        (_item, _isExternalLaunch) = (article, isExternalLaunch);
        (Title.Text, Date.Text) = (article.Name, NewsFeedList.DateOf(article));
        // Without a picture the old one stays loaded, but Fit gives its row no height.
        if (article.Image?.Content != null && _mediaDataProvider != null)
            MediaPicture.Initialize(article.Image, _mediaDataProvider);
        IBlock? before = null;
        // The first block gets just the space that Spacing asks for, later ones at least InList:
        // with an InList of 12, an Above of 8 becomes 12 and one of 20 stays 20.
        foreach (var text in NewsText.Blocks(article.Description, article.TextImages))
        {
            _infoBlockViews.Add(MakeBlock(text, Math.Max(Spacing.Above(text, before), before == null ? 0 : Spacing.InList), OnOpenHref, _mediaDataProvider,
                isIntro: before == null));
            before = text;
        }
        SetLinks(article);
        CreateCopyright(article);
        // Comes after the blocks, button icons and credits are made, since it walks through what
        // hangs below this object at that moment.
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Begin(0);
    }

    public void DestroyNewsBlocks()
    {
        // The list is reset before its rows are destroyed, because CreateItem gave it these very
        // controls.
        ResetContent();
        foreach (var block in _infoBlockViews)
            block?.SceneObject.Destroy();
        _infoBlockViews.Clear();
    }

    /// <summary>
    /// May be called twice. With the text set to null as well, Fit leaves the credits out until
    /// there are new ones.
    /// </summary>
    public void DestroyCopyright()
    {
        _copyrightControl?.SceneObject.Destroy();
        (_copyrightControl, _copyrightText) = (null, null);
    }

    /// <summary>
    /// Three blocks make 2 + 3 + 1 = 6 rows: head 0, picture 1, blocks 2 to 4, credits 5.
    /// CreateItem and GetItemSpace must divide the numbers in the same way.
    /// </summary>
    public override int ItemCount(int section) => BeforeItemCount + _infoBlockViews.Count + 1;

    public override Control? CreateItem(int section, int index) => index switch
    {
        0 => ViewItemControl,
        1 => PictureControl,
        _ => index - BeforeItemCount < _infoBlockViews.Count ? _infoBlockViews[index - BeforeItemCount] : _copyrightControl,
    };

    public override float GetItemSpace(int section, int index) => index switch
    {
        0 => MathF.Ceiling(_headHeight),
        1 => MathF.Ceiling(_pictureHeight),
        _ => index - BeforeItemCount < _infoBlockViews.Count ? _infoBlockViews[index - BeforeItemCount]?.Height ?? 0 : _copyrightHeight,
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        _newsFeedProvider?.NewsFeedItemsUpdated += OnNewsFeedItemsUpdated;
        (ViewItemControl.SceneObject.Active, PictureControl.SceneObject.Active) = (false, false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Otherwise the provider would go on calling a destroyed list, and keep it in memory.
        _newsFeedProvider?.NewsFeedItemsUpdated -= OnNewsFeedItemsUpdated;
    }

    protected override void OnScrolled(float position) { }

    /// <summary>
    /// The order matters: a text's height is known once its width is set, and date, buttons and
    /// head each build on the heights before them.
    /// </summary>
    protected override void Fit(float width)
    {
        var (height, isWide) = (Room.Y, width > Room.Y);
        foreach (var text in (ReadOnlySpan<SpriteText>)[Title, Date])
            text.SetExpectedWidth(width - text.BorderMin.X - text.BorderMax.X);
        // A title 40 high with borders of 16 and 8 puts the date at 64.
        var belowTitle = Title.DesignSize.Y + Title.BorderMin.Y + Title.BorderMax.Y;
        Date.BorderMax = Date.BorderMax with { Y = belowTitle };
        TextControl.DesignSize = new(0, belowTitle + Date.DesignSize.Y + Date.BorderMin.Y);

        // In a wide list they stand beside the date.
        var taken = Device.IsPortrait ? 0 : Date.GetTextSizeSimple(Date.Text).X + Date.BorderMin.X + Date.BorderMax.X;
        ButtonsContainer.Anchor[0] = Device.IsPortrait ? AnchorRule.CENTER : AnchorRule.MAX_SIDE;
        var textHeight = TextControl.DesignSize.Y + TextControl.BorderMin.Y + TextControl.BorderMax.Y;
        // In a list wider than high the buttons start level with the date, otherwise below title
        // and date.
        ButtonsContainer.BorderMax = ButtonsContainer.BorderMax with { Y = isWide ? belowTitle : textHeight };
        ButtonsContainer.LayoutControl(width - taken);
        _headHeight = ButtonsContainer.IsAnyActive ? ButtonsContainer.DesignSize.Y + ButtonsContainer.BorderMax.Y : textHeight;

        // The largest size that keeps the aspect and fits the room: with 0.5625, a room of 800 by
        // 360 gives 640 by 360, one of 480 by 700 gives 480 by 270.
        var picture = new Vector2(Math.Min(EvenSize(height / ImageAspect), width), Math.Min(EvenSize(width * ImageAspect), height));
        Picture.DesignSize = picture;
        Picture.ModeProgress = 1;
        _pictureHeight = _item?.Image?.Content == null ? 0 : picture.Y + Spacing.InList;
        foreach (var block in _infoBlockViews)
        {
            (block as TextInfoBlock)?.UpdateTextMaterial();
            block?.UpdateSize(width, height);
        }
        if (_copyrightText is not { } credits)
            return;
        (credits.BorderMin, credits.BorderMax) = (credits.BorderMin with { Y = Spacing.AroundList }, credits.BorderMax with { Y = Spacing.AroundList });
        credits.SetExpectedWidth(width - credits.BorderMin.X - credits.BorderMax.X);
        // Without credits the text counts as 0 and the two borders remain: an AroundList of 20
        // gives 40 before rounding.
        _copyrightHeight = EvenSize(WholePixel((credits.Text.Length == 0 ? 0 : credits.DesignSize.Y) + credits.BorderMin.Y + credits.BorderMax.Y));
    }

    private void OnOpenHref(string href) => NewsText.Open(href, "TextHref", _item?.ShortID ?? "");

    private void SetLinks(NewsFeedItem article)
    {
        // The buttons are reused, so both are switched off first; else an article with fewer
        // actions would keep those of the former one.
        ButtonsContainer.SetActiveButtons(false, false);
        var actions = _newsFeedProvider?.GetNewsFeedActions(article) ?? [];
        // Further actions are dropped: of three, the first two get a button.
        for (var i = 0; i < Math.Min(MostActions, actions.Count); i++)
        {
            var action = actions[i];
            ButtonsContainer.InitButton(i, true, action.Title, _ =>
            {
                ServiceInitializer.Instance<IAudio>()?.PlayClick();
                NewsText.Open(action.Url, "ButtonOld", action.Title.Length > 0 ? action.Title : article.ShortID ?? "");
            });
            if (ButtonsContainer.Buttons[i] is { Button: { } button, Text: { } caption })
                ActionIconLayout(button, caption, action.IconName);
        }
    }

    private void ActionIconLayout(Button button, SpriteText caption, string iconName)
    {
        // The button may still have the icon of an earlier article. It is found by the name that
        // is given to each new icon below.
        button.SceneObject.Find("Icon")?.Destroy();
        if (!Icons.TryGetValue(iconName, out var template) || template.Create(button.SceneObject).Get<Sprite>() is not { } icon)
        {
            // Without an icon the caption gets equal borders left and right.
            caption.BorderMin = caption.BorderMin with { X = caption.BorderMax.X };
            return;
        }
        icon.SceneObject.Name = "Icon";
        // The caption begins after the icon: 24 wide with borders of 8 and 8, it moves the text to
        // 40.
        caption.BorderMin = caption.BorderMin with { X = icon.DesignSize.X + icon.BorderMin.X + icon.BorderMax.X };
    }

    /// <summary>
    /// Made even when no author is to be named, as the last row counts on it. Fit sets its height
    /// later.
    /// </summary>
    private void CreateCopyright(NewsFeedItem article)
    {
        _copyrightControl = CopyrightItemTemplate.Create(SceneObject).Get<Control>()!;
        _copyrightControl.SceneObject.Active = false;
        _copyrightText = _copyrightControl.GetChildRecursively<SpriteText>("text")!;
        _copyrightText.Text = FormatCopyright(article);
        _copyrightText.OpenHref += (_, link) => OnOpenHref(link.Href);
    }

    /// <summary>A line for each author who has an address.</summary>
    private static string FormatCopyright(NewsFeedItem article) => string.Join('\n', article.Links.Where(static link => link.IsAuthor).Select(static link =>
    {
        // The first match wins: without a title it is "Credits" whatever the relations say, and a
        // link for both text and image is labelled as text.
        var label = string.IsNullOrEmpty(link.Title) ? "Credits"
            : link.Relations.Contains("text") ? $"{Localization.Localize("NEWSFEED_CREDIT_TEXT", "newsfeed")} {link.Title}"
            : link.Relations.Contains("image") ? $"{Localization.Localize("NEWSFEED_CREDIT_IMAGE", "newsfeed")} {link.Title}"
            : link.Title;
        return NewsText.Link(link.Url!, label);
    }));

    private void OnNewsFeedItemsUpdated(IReadOnlyList<string> changedNews)
    {
        // The provider may no longer have the article; then the one on show stays. Passing true
        // keeps later changes coming in.
        if (_isExternalLaunch && _item != null && changedNews.Contains(_item.ID) && _newsFeedProvider?.NewsFeedItem(_item.ID) is { } changed)
            SetNews(changed, true);
    }
}
