namespace Ostrel.Interface.Blocks;

/// <summary>Shows a line.</summary>
public sealed class SeparatorBlock : InfoBlock
{
    public Control? _contentContainer { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(_contentContainer, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(_contentContainer, value);
        }
    }

    public override float Height => HeightWith(_contentContainer);
}
