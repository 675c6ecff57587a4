/*
 * Passes its top and bottom space on to ContentContainer as well as to the base class, and takes
 * its height from that same control, so the three members belong together.
 */
namespace Ostrel.Interface.Blocks;

/// <summary>Shows a line.</summary>
public sealed class SeparatorBlock : InfoBlock
{
    public Control? ContentContainer { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(ContentContainer, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(ContentContainer, value);
        }
    }

    public override float Height => HeightWith(ContentContainer);
}
