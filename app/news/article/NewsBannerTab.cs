using System.Diagnostics;
using System.Numerics;
using Ostrel.Interface.Blocks;
using Ostrel.Interface.Media;
using Ostrel.Markdown;
using Ostrel.Service.Media;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An article from its picture to its date. In a narrow window all that it leads on to stands in between.</summary>
/// <remarks>The text is made block by block, in as many frames as it takes; the first of them has what can be seen.</remarks>
public sealed class NewsBannerTab : ReadingList
{
    private const int BeforeItemCount = 2;
    private const double SecondsForBlocks = 0.004;

    private readonly IMediaDataProvider? _mediaDataProvider = ServiceInitializer.Instance<IMediaDataProvider>();
    private IBlock[] _texts = [];

    // Each with the points that it takes. Nothing shows a block of an unknown kind.
    private readonly List<(InfoBlock? Block, float Height)> _descriptionBlocks = [];
    private NewsRootControl? _rootControl;
    private bool _hasPicture;
    private float _pictureHeight, _titleHeight;

    // From the template.
    public Control PictureControl { get; set; } = null!;
    public MediaPicture NewsFeedPicture { get; set; } = null!;

    /// <summary>Holds title and reading time.</summary>
    public Control TitleControl { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public Control ReadingTimeControl { get; set; } = null!;
    public SpriteText ReadingTime { get; set; } = null!;
    public SpriteText Date { get; set; } = null!;

    /// <summary>Points below the last row, in a narrow window and in a wide one.</summary>
    public Vector2 RoomBelow { get; set; }

    /// <summary>Points of the date's row.</summary>
    public float DateHeight { get; set; }

    /// <summary>Points between title and reading time.</summary>
    public float SpaceTitle { get; set; }

    /// <summary>Points below the text.</summary>
    public float SpaceAfterText { get; set; }

    /// <summary>Points between two paragraphs.</summary>
    public float SpaceBetween { get; set; }
    public BlockSpacing Spacing { get; set; } = null!;

    /// <summary>The picture's height for a width of 1.</summary>
    public float PictureAspect { get; set; } = 9f / 16;

    public event HrefClickedEventHandler? TextBlockHrefClick;
    public event NewsListScrollHandler? ListScrolled;
    public event NewsFeedContentsUpdated? ContentsUpdated;

    protected override bool IsWhole => _descriptionBlocks.Count == _texts.Length;
    protected override float UsualInset => Device.IsPortrait ? RoomBelow.X : RoomBelow.Y;

    private bool HasRelated => Device.IsPortrait && _rootControl != null;
    private int AfterItemCount => !IsWhole ? 0 : HasRelated ? 2 : 1;

    public void SetRootControl(NewsRootControl rootControl) => _rootControl = rootControl;

    /// <param name="scroll">Where the reader left it.</param>
    public void Init(INewsInfoProvider infoProvider, float scroll)
    {
        var article = infoProvider.NewsFeedItem;
        foreach (var (block, _) in _descriptionBlocks)
            block?.SceneObject.Destroy();
        _descriptionBlocks.Clear();
        ResetContent();
        _hasPicture = article.Image?.Content != null && _mediaDataProvider != null;
        if (_hasPicture)
            NewsFeedPicture.Initialize(article.Image!, _mediaDataProvider!);
        Title.Text = article.Name.Trim();
        ReadingTimeControl.SceneObject.Active = article.ReadingTime > 0;
        ReadingTime.Text = NewsReadMark.TextOf(article);
        Date.Text = article.FormatDate(DateTimeFormatterStyle.Short);
        _texts = NewsText.Blocks(article.Description, article.TextImages);
        ContentsUpdated?.Invoke(article.ContentTitle, [.. _texts.Select(static (block, i) => (block, i)).Where(static it => it.block is Markdown.HeaderBlock)
            .Select(static it => new NewsContentsItem(it.i, ((Markdown.HeaderBlock)it.block).Level, NewsText.Plain(it.block.Text)))]);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Begin(scroll);
    }

    /// <summary>Brings a block of the text to the top. One near the end gets room below it until the reader scrolls back.</summary>
    public void ScrollToContent(int index)
    {
        while (!IsWhole)
            MakeBlock();
        ReturnTo(TopRow);
        MakeRoomBelow(index + BeforeItemCount);
        ScrollToItem(0, index + BeforeItemCount, animated: true);
    }

    public override int ItemCount(int section) => BeforeItemCount + _descriptionBlocks.Count + AfterItemCount;

    public override Control? CreateItem(int section, int index) => index switch
    {
        0 => _hasPicture ? PictureControl : null,
        1 => TitleControl,
        _ when index < BeforeItemCount + _descriptionBlocks.Count => _descriptionBlocks[index - BeforeItemCount].Block,
        _ => HasRelated && !IsLastItemInSection(section, index) ? _rootControl : Date,
    };

    public override float GetItemSpace(int section, int index)
    {
        if (index == 0)
            return _pictureHeight;
        if (index == 1)
            return _titleHeight;
        if (index < BeforeItemCount + _descriptionBlocks.Count)
            return _descriptionBlocks[index - BeforeItemCount].Height + (index - BeforeItemCount == _texts.Length - 1 ? SpaceAfterText : 0);
        return HasRelated && !IsLastItemInSection(section, index) ? _rootControl!.Height + SpaceAfterText : Date.Text.Length > 0 ? DateHeight : 0;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var row in (ReadOnlySpan<Control>)[PictureControl, TitleControl, Date])
            row.SceneObject.Active = false;
    }

    protected override void OnScrolled(float position) => ListScrolled?.Invoke(position);

    protected override void Fit(float width)
    {
        _pictureHeight = _hasPicture ? EvenSize(WholePixel(width * PictureAspect)) : 0;
        Title.SetExpectedWidth(width - Title.BorderMin.X - Title.BorderMax.X);
        var top = Title.BorderMax.Y + Title.DesignSize.Y;
        ReadingTimeControl.BorderMax = ReadingTimeControl.BorderMax with { Y = top + SpaceTitle };
        _titleHeight = top + (ReadingTimeControl.SceneObject.Active ? SpaceTitle + ReadingTimeControl.DesignSize.Y : 0);
        for (var i = 0; i < _descriptionBlocks.Count; i++)
            _descriptionBlocks[i] = (_descriptionBlocks[i].Block, HeightOf(_descriptionBlocks[i].Block));
        if (HasRelated)
            _rootControl!.Fit(width);
    }

    protected override void Continue()
    {
        if (IsWhole || Room.X <= 0)
            return;
        var begin = Stopwatch.GetTimestamp();
        var height = _pictureHeight + _titleHeight + _descriptionBlocks.Sum(static it => it.Height);
        while (!IsWhole && (height < Room.Y || Stopwatch.GetElapsedTime(begin).TotalSeconds < SecondsForBlocks))
            height += MakeBlock();
        ReturnTo(TopRow);
    }

    /// <returns>The points that it takes.</returns>
    private float MakeBlock()
    {
        var index = _descriptionBlocks.Count;
        var block = MakeBlock(_texts[index], SpaceAbove(_texts[index], index > 0 ? _texts[index - 1] : null),
            href => TextBlockHrefClick?.Invoke(href), _mediaDataProvider, isIntro: index == 0);
        _descriptionBlocks.Add((block, HeightOf(block)));
        return _descriptionBlocks[^1].Height;
    }

    private float HeightOf(InfoBlock? block)
    {
        block?.UpdateSize(Room.X, Room.X * PictureAspect);
        return block?.Height ?? 0;
    }

    private float SpaceAbove(IBlock text, IBlock? before)
    {
        var space = Spacing.Above(text, before);
        return space == 0 ? SpaceBetween : space;
    }
}
