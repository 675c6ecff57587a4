namespace Ostrel.NoctovaPro;

/// <summary>Choices with lines between them, but none beside the chosen one.</summary>
public sealed class MenuNestedList : NestedList
{
    public override SeparatorState GetSeparatorState(SeparatorPosition position, SeparatorArgs args) => LinesOf(position, args, Variant);

    /// <param name="chosen">The number of the chosen one.</param>
    public static SeparatorState LinesOf(SeparatorPosition position, SeparatorArgs args, int chosen) => position == SeparatorPosition.Top
        ? args.IsFirstItem ? SeparatorState.Full : SeparatorState.None
        : args.IsLastItem ? SeparatorState.Full
        : args.Index == chosen || args.Index == chosen - 1 ? SeparatorState.None : SeparatorState.Bordered;
}
