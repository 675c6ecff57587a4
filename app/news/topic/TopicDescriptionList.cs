/*
 * Shows the description of a topic as a scrolling list of text blocks. SetState splits the text
 * and makes the blocks, Fit measures them for a given width, and Layout derives the control's
 * height from their sum. The blocks are themselves the rows, so this class creates and destroys
 * them.
 */
using Ostrel.Interface.Blocks;

namespace Ostrel.NoctovaPro;

/// <summary>What a topic is about.</summary>
public sealed class TopicDescriptionList : ReadingList
{
    private const float Highest = 240;

    private readonly List<InfoBlock> _infoBlocks = [];
    private float _height;

    /// <summary>Points above the first block.</summary>
    public float SpaceAbove { get; set; }

    /// <summary>Points above each of the others.</summary>
    public float SpaceBetween { get; set; }

    public event NewsListScrollHandler? DescriptionScrolled;
    public event HrefClickedEventHandler? TextBlockHrefClick;

    public void SetState(string description, float scroll)
    {
        // The list lets go of its rows first, since the blocks destroyed next are those rows.
        ResetContent();
        foreach (var old in _infoBlocks)
            old.SceneObject.Destroy();
        _infoBlocks.Clear();
        // Text that yields no block is skipped, and SpaceAbove goes to the first block actually
        // made.
        foreach (var text in NewsText.Blocks(description))
            if (MakeBlock(text, _infoBlocks.Count == 0 ? SpaceAbove : SpaceBetween, href => TextBlockHrefClick?.Invoke(href)) is { } block)
                _infoBlocks.Add(block);
        Begin(scroll);
    }

    public override int ItemCount(int section) => _infoBlocks.Count;
    public override float GetItemSpace(int section, int index) => _infoBlocks[index].Height;
    public override Control? CreateItem(int section, int index) => _infoBlocks[index];

    /// <summary>In a narrow window it stands above the articles, and leaves them most of the room.</summary>
    public override void Layout(Control? parent)
    {
        Anchor[1] = Device.IsPortrait ? AnchorRule.MAX_SIDE : AnchorRule.BOTH_SIDE;
        // Blocks of 400 in all with a SpaceBetween of 12 give 240 + 12 = 252; the rest is reached
        // by scrolling.
        DesignSize = DesignSize with { Y = Math.Min(_height, Highest) + SpaceBetween };
        base.Layout(parent);
    }

    protected override float UsualInset => SpaceBetween;

    protected override void OnScrolled(float position) => DescriptionScrolled?.Invoke(position);

    protected override void Fit(float width)
    {
        foreach (var block in _infoBlocks)
            block.UpdateSize(width, width);
        // Right only after UpdateSize, as the heights depend on the width.
        _height = _infoBlocks.Sum(static block => block.Height);
    }
}
