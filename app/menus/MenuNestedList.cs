namespace Ostrel.NoctovaPro;

/// <summary>Choices with lines between them, but none at the chosen one.</summary>
public sealed class MenuNestedList : NestedList
{
    public override SeparatorState GetSeparatorState(SeparatorPosition position, SeparatorArgs args) => LinesOf(position, args, Variant);

    public static SeparatorState LinesOf(SeparatorPosition position, SeparatorArgs args, int chosen)
    {
        if (position == SeparatorPosition.Top)
            return args.IsFirstItem ? SeparatorState.Full : SeparatorState.None;
        if (args.IsLastItem)
            return SeparatorState.Full;
        return args.Index == chosen || args.Index == chosen - 1 ? SeparatorState.None : SeparatorState.Bordered;
    }
}
