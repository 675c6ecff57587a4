namespace Ostrel.Interface.Blocks;

/// <summary>Shows an entry of a list with bullets.</summary>
public sealed class UnorderedListBlock : TextInfoBlock
{
    public SpriteText? marker { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(marker, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(marker, value);
        }
    }
}
