/*
 * Keeps the number level with the entry's text: a space set on the block is passed on to the
 * number's border too, and Init writes the entry's index.
 */
using System.Globalization;
using Ostrel.Markdown;

namespace Ostrel.Interface.Blocks;

/// <summary>Shows an entry of a numbered list.</summary>
public sealed class OrderedListBlock : TextInfoBlock
{
    public SpriteText? Number { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(Number, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(Number, value);
        }
    }

    public override void Init(IBlock block)
    {
        base.Init(block);
        // Index 3 gives "3."; a block of another type leaves the number as it was.
        if (block is Markdown.OrderedListBlock entry)
            Number?.Text = string.Create(CultureInfo.InvariantCulture, $"{entry.Index}.");
    }
}
