/*
 * Gives Marker the same top and bottom space that the base class gives Text, so both move
 * together; wrapping, height and links are left to TextInfoBlock.
 */
namespace Ostrel.Interface.Blocks;

/// <summary>Shows an entry of a list with bullets.</summary>
public sealed class UnorderedListBlock : TextInfoBlock
{
    public SpriteText? Marker { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(Marker, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(Marker, value);
        }
    }
}
