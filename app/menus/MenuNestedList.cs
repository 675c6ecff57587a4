/*
 * Draws one line between neighbouring choices and closes the list with full ones.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Choices with lines between them.</summary>
public sealed class MenuNestedList : NestedList
{
    public override SeparatorState GetSeparatorState(SeparatorPosition position, SeparatorArgs args) => LinesOf(position, args);

    /// <summary>
    /// Three rows give Full, Bordered, Bordered, Full from top to bottom.
    /// </summary>
    public static SeparatorState LinesOf(SeparatorPosition position, SeparatorArgs args) => position == SeparatorPosition.Top
        ? args.IsFirstItem ? SeparatorState.Full : SeparatorState.None
        : args.IsLastItem ? SeparatorState.Full : SeparatorState.Bordered;
}
