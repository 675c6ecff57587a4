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
public sealed class NewsBannerTab : ListControl
{
    private const int BeforeItemCount = 2;
    private const double SecondsForBlocks = 0.004;

    private readonly IMediaDataProvider? _mediaDataProvider = ServiceInitializer.Instance<IMediaDataProvider>();
    private IBlock[] _texts = [];

    // Each with the points that it takes. Nothing shows a block of an unknown kind.
    private readonly List<(InfoBlock? Block, float Height)> _descriptionBlocks = [];
    private NewsRootControl? _rootControl;
    private Vector2 _prevSize;
    private bool _hasPicture;
    private float _pictureHeight, _titleHeight;
    private double _scroll;
    private double _toldPosition;

    // From the template.
    public Control _pictureControl { get; set; } = null!;
    public MediaPicture _newsFeedPicture { get; set; } = null!;

    /// <summary>Holds title and reading time.</summary>
    public Control _titleControl { get; set; } = null!;
    public SpriteText _title { get; set; } = null!;
    public Control _readingTimeControl { get; set; } = null!;
    public SpriteText _readingTime { get; set; } = null!;
    public SpriteText _date { get; set; } = null!;

    /// <summary>Points below the last row, in a narrow window and in a wide one.</summary>
    public Vector2 _maxInset { get; set; }

    /// <summary>Points of the date's row.</summary>
    public float _dateHeight { get; set; }

    /// <summary>Points between title and reading time.</summary>
    public float _spaceTitle { get; set; }

    /// <summary>Points below the text.</summary>
    public float _spaceAfterText { get; set; }

    /// <summary>Points between two paragraphs.</summary>
    public float _spaceBetween { get; set; }
    public BlockSpacing Spacing { get; set; } = null!;

    /// <summary>The picture's height for a width of 1.</summary>
    public float _pictureAspect { get; set; } = 9f / 16;

    public event HrefClickedEventHandler? TextBlockHrefClick;
    public event NewsListScrollHandler? ListScrolled;
    public event NewsFeedContentsUpdated? ContentsUpdated;

    private bool IsWhole => _descriptionBlocks.Count == _texts.Length;
    private bool HasRelated => Device.IsPortrait && _rootControl != null;
    private float UsualInset => Device.IsPortrait ? _maxInset.X : _maxInset.Y;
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
            _newsFeedPicture.Initialize(article.Image!, _mediaDataProvider!);
        _title.Text = article.Name.Trim();
        _readingTimeControl.SceneObject.Active = article.ReadingTime > 0;
        _readingTime.Text = NewsReadMark.TextOf(article);
        _date.Text = article.Date == default ? "" : DateTimeFormatter.FormatDate(article.Date, DateTimeFormatterStyle.Short);
        _texts = NewsText.Blocks(article.Description, article.TextImages);
        ContentsUpdated?.Invoke(article.ContentTitle, [.. _texts.Select(static (block, i) => (block, i)).Where(static it => it.block is Markdown.HeaderBlock)
            .Select(static it => new NewsContentsItem(it.i, ((Markdown.HeaderBlock)it.block).Level, NewsText.Plain(it.block.Text)))]);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        (_scroll, _prevSize) = (scroll, default);
        ScrollToPos(0, animated: false, discrete: false);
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
        0 => _hasPicture ? _pictureControl : null,
        1 => _titleControl,
        _ when index < BeforeItemCount + _descriptionBlocks.Count => _descriptionBlocks[index - BeforeItemCount].Block,
        _ => HasRelated && !IsLastItemInSection(section, index) ? _rootControl : _date,
    };

    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public override float GetItemSpace(int section, int index)
    {
        if (index == 0)
            return _pictureHeight;
        if (index == 1)
            return _titleHeight;
        if (index < BeforeItemCount + _descriptionBlocks.Count)
            return _descriptionBlocks[index - BeforeItemCount].Height + (index - BeforeItemCount == _texts.Length - 1 ? _spaceAfterText : 0);
        return HasRelated && !IsLastItemInSection(section, index) ? _rootControl!.Height + _spaceAfterText : _date.Text.Length > 0 ? _dateHeight : 0;
    }

    /// <summary>The text grows no wider than people like to read.</summary>
    public override void Layout(Control? parent)
    {
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        var now = Size(true);
        if (now != _prevSize && now.X > 0)
        {
            var row = TopRow;
            _prevSize = now;
            Measure(now.X);
            CalculateOffsets();
            MakeRoomBelow(row.Index);
            ReturnTo(row);
        }
        if (!IsWhole)
            MakeBlocks(now);
        if (targetPosition <= TotalSpace - now.Y + UsualInset)
            maxInset = UsualInset;
        if (_scroll > 0 && (IsWhole || TotalSpace - now.Y >= _scroll))
        {
            maxInset = Math.Max(UsualInset, (float)(_scroll - TotalSpace) + now.Y);
            ScrollToPos(_scroll, animated: false, discrete: false);
            _scroll = 0;
        }
        base.OnLayout();
        if (scrollPosition == _toldPosition)
            return;
        _toldPosition = scrollPosition;
        ListScrolled?.Invoke((float)scrollPosition);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (discreteMagnet, _pictureControl.SceneObject.Active, _titleControl.SceneObject.Active, _date.SceneObject.Active) = (false, false, false, false);
        Orientation.Instance?.OrientationChanged += OnOrientationChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Orientation.Instance?.OrientationChanged -= OnOrientationChanged;
    }

    /// <summary>Enough for a row to stand at the top.</summary>
    private void MakeRoomBelow(int row)
    {
        if (row < itemOffsets[0].Count)
            maxInset = Math.Max(UsualInset, (float)(itemOffsets[0][row] + itemSpaces[0][row] - TotalSpace) + _prevSize.Y);
    }

    private void Measure(float width)
    {
        _pictureHeight = _hasPicture ? EvenSize(WholePixel(width * _pictureAspect)) : 0;
        _title.SetExpectedWidth(width - _title.BorderMin.X - _title.BorderMax.X);
        var top = _title.BorderMax.Y + _title.DesignSize.Y;
        _readingTimeControl.BorderMax = _readingTimeControl.BorderMax with { Y = top + _spaceTitle };
        _titleHeight = top + (_readingTimeControl.SceneObject.Active ? _spaceTitle + _readingTimeControl.DesignSize.Y : 0);
        for (var i = 0; i < _descriptionBlocks.Count; i++)
            _descriptionBlocks[i] = (_descriptionBlocks[i].Block, HeightOf(_descriptionBlocks[i].Block));
        if (HasRelated)
            _rootControl!.Fit(width);
    }

    private void MakeBlocks(Vector2 room)
    {
        if (room.X <= 0)
            return;
        var begin = Stopwatch.GetTimestamp();
        var height = _pictureHeight + _titleHeight + _descriptionBlocks.Sum(static it => it.Height);
        while (!IsWhole && (height < room.Y || Stopwatch.GetElapsedTime(begin).TotalSeconds < SecondsForBlocks))
            height += MakeBlock();
        ReturnTo(TopRow);
    }

    /// <returns>The points that it takes.</returns>
    private float MakeBlock()
    {
        var index = _descriptionBlocks.Count;
        var (text, before) = (_texts[index], index > 0 ? _texts[index - 1] : null);
        var block = BlockProvider.Template(text, BlockProvider.TemplateType.NewsFeed)?.Create(SceneObject).Get<InfoBlock>();
        if (block == null)
        {
            _descriptionBlocks.Add((null, 0));
            return 0;
        }
        if (block is TextInfoBlock links)
            links.OpenHref += (_, link) => TextBlockHrefClick?.Invoke(link.Href);
        if (block is Interface.Blocks.TextImageBlock picture)
            picture.MediaDataProvider = _mediaDataProvider;
        UIUtils.ChangeStyleRecursively(block.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        (block.TopSpace, block.BottomSpace) = (SpaceAbove(text, before), 0);
        block.SceneObject.Active = false;
        block.Init(text);
        _descriptionBlocks.Add((block, HeightOf(block)));
        return _descriptionBlocks[^1].Height;
    }

    private float HeightOf(InfoBlock? block)
    {
        block?.UpdateSize(_prevSize.X, _prevSize.X * _pictureAspect);
        return block?.Height ?? 0;
    }

    private float SpaceAbove(IBlock text, IBlock? before)
    {
        var space = Spacing.Above(text, before);
        return space == 0 ? _spaceBetween : space;
    }

    /// <summary>What belongs to the other list from now on must not be placed by this one any more.</summary>
    private void OnOrientationChanged()
    {
        var row = TopRow;
        ResetContent();
        ReturnTo(row);
        _prevSize = _prevSize with { Y = -1 };
    }
}
