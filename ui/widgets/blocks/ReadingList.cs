using System.Numerics;
using Ostrel.Markdown;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Blocks;

/// <summary>A list of texts that wrap at its width. All its rows are its own, and the reader keeps the line when the window changes its shape.</summary>
public abstract class ReadingList : ListControl
{
    private double _scroll;
    private double _toldPosition;

    // The row that has room below it.
    private int? _raisedRow;

    /// <summary>Points for which the rows are measured; none before the first layout.</summary>
    protected Vector2 Room { get; private set; }

    /// <summary>The size key of the text that an article begins with; null for that of the others.</summary>
    public string? IntroSizeTag { get; set; }

    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    /// <summary>It grows no wider than people like to read.</summary>
    public override void Layout(Control? parent)
    {
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        var now = Size(true);
        if (now != Room && now.X > 0)
        {
            var row = TopRow;
            Room = now;
            Fit(now.X);
            CalculateOffsets();
            MaxInset = UsualInset;
            if (row.Index == _raisedRow)
                MakeRoomBelow(row.Index);
            ReturnTo(row);
        }
        Continue();
        if (_scroll > 0 && (IsWhole || TotalSpace - now.Y >= _scroll))
        {
            // Only a heading that was asked for stood beyond the end, and in a window of another shape that is elsewhere.
            MakeRoomBelow(ItemOffsets[0].FindIndex(offset => Math.Abs(offset - _scroll) < 0.5));
            ScrollToPos(_scroll, animated: false, discrete: false);
            _scroll = 0;
        }
        if (TargetPosition <= TotalSpace - now.Y + UsualInset)
            MaxInset = UsualInset;
        base.OnLayout();
        if (ScrollPosition == _toldPosition)
            return;
        _toldPosition = ScrollPosition;
        OnScrolled((float)ScrollPosition);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        DiscreteMagnet = false;
        Orientation.Instance?.OrientationChanged += OnOrientationChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Orientation.Instance?.OrientationChanged -= OnOrientationChanged;
    }

    /// <summary>Points below the last row.</summary>
    protected abstract float UsualInset { get; }

    /// <summary>All rows are there.</summary>
    protected virtual bool IsWhole => true;

    /// <summary>Measures all rows for a width, in points.</summary>
    protected abstract void Fit(float width);

    /// <summary>Makes more rows, in each frame until the list is whole.</summary>
    protected virtual void Continue() { }

    protected abstract void OnScrolled(float position);

    /// <summary>A row for a piece of text, switched off: the list switches on what it shows. Null when nothing can show it.</summary>
    /// <param name="space">Points above it.</param>
    /// <param name="open">Gets the address of a link that was tapped.</param>
    /// <param name="isIntro">An article begins with it.</param>
    protected InfoBlock? MakeBlock(IBlock text, float space, Action<string> open, IMediaDataProvider? media = null, bool isIntro = false)
    {
        if (BlockProvider.Template(text, BlockProvider.TemplateType.NewsFeed)?.Create(SceneObject).Get<InfoBlock>() is not { } block)
            return null;
        if (block is TextInfoBlock links)
        {
            links.OpenHref += (_, link) => open(link.Href);
            if (isIntro && IntroSizeTag != null)
                links.UpdateFontSizeTag(IntroSizeTag);
        }
        if (block is TextImageBlock picture)
            picture.MediaDataProvider = media;
        UIUtils.ChangeStyleRecursively(block.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        (block.TopSpace, block.BottomSpace) = (space, 0);
        block.SceneObject.Active = false;
        block.Init(text);
        return block;
    }

    /// <summary>The rows are others now.</summary>
    /// <param name="scroll">Where the reader left them.</param>
    protected void Begin(float scroll)
    {
        (_scroll, Room, _raisedRow) = (scroll, default, null);
        ScrollToPos(0, animated: false, discrete: false);
    }

    /// <summary>Enough for a row near the end to stand at the top, until the reader scrolls back.</summary>
    protected void MakeRoomBelow(int row)
    {
        _raisedRow = row;
        if (ItemOffsets is [var offsets, ..] && row >= 0 && row < offsets.Count && offsets[row] > 0)
            MaxInset = Math.Max(UsualInset, (float)(offsets[row] + ItemSpaces[0][row] - TotalSpace) + Room.Y);
    }

    /// <summary>What belongs to another list from now on must not be placed by this one any more.</summary>
    private void OnOrientationChanged()
    {
        var row = TopRow;
        ResetContent();
        ReturnTo(row);
        Room = Room with { Y = -1 };
    }
}
