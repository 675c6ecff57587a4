/*
 * Shows the blocks of a page as a list that grows while it is being made. Show drops the old
 * controls and takes the new texts; each call of Continue then turns the next texts into controls
 * until its time is up. The list counts only the controls made so far.
 */
using System.Diagnostics;
using Ostrel.Interface.Blocks;
using Ostrel.Markdown;

namespace Ostrel;

/// <summary>The text of a page. It is made block by block, in as many frames as it takes.</summary>
internal sealed class WebText : ReadingList
{
    private const double SecondsForBlocks = 0.004;
    private const float Below = 12;

    private static readonly BlockSpacing _spacing = new(AroundList: 12, InList: 6, BetweenHeaderAndText: 6, BeforeH2: 20, BeforeH3: 16, AroundPictures: false);

    /// <summary>
    /// A text that yields no control still adds a null, so an index means the same text in both
    /// lists and IsWhole can compare their counts.
    /// </summary>
    private readonly List<InfoBlock?> _blocks = [];
    private IReadOnlyList<IBlock> _texts = [];

    /// <summary>Gets its target.</summary>
    public Action<string>? LinkOpened { get; set; }

    protected override bool IsWhole => _blocks.Count == _texts.Count;
    protected override float UsualInset => Below;

    public void Show(IReadOnlyList<IBlock> texts)
    {
        ResetContent();
        foreach (var old in _blocks)
            old?.SceneObject.Destroy();
        _blocks.Clear();
        _texts = texts;
        Begin(scroll: 0);
    }

    public override int ItemCount(int section) => _blocks.Count;
    public override float GetItemSpace(int section, int index) => _blocks[index]?.Height ?? 0;
    public override Control? CreateItem(int section, int index) => _blocks[index];

    protected override void Fit(float width)
    {
        foreach (var block in _blocks)
            block?.UpdateSize(width, width);
    }

    protected override void Continue()
    {
        // Blocks are sized by the width of the room, so none is made before there is one.
        if (IsWhole || Room.X <= 0)
            return;
        // The time is checked between blocks, so a single slow one may run past it.
        for (var begin = Stopwatch.GetTimestamp(); !IsWhole && Stopwatch.GetElapsedTime(begin).TotalSeconds < SecondsForBlocks;)
        {
            var (text, before) = (_texts[_blocks.Count], _blocks.Count > 0 ? _texts[_blocks.Count - 1] : null);
            var space = before == null ? 0 : Math.Max(_spacing.Above(text, before), _spacing.InList);
            // LinkOpened is looked up at the click, so it may be set after the blocks are made.
            var block = MakeBlock(text, space, link => LinkOpened?.Invoke(link));
            block?.UpdateSize(Room.X, Room.X);
            _blocks.Add(block);
        }

        ReturnTo(TopRow);
    }

    protected override void OnScrolled(float position) { }
}
