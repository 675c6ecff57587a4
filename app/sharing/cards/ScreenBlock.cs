namespace Ostrel.NoctovaPro;

/// <summary>Marks a part of a card that is made for a screen, in points: a graph, a chart, an icon. A card draws it twice as large.</summary>
internal sealed class ScreenBlock : Component
{
    public const float Scale = 2;

    /// <summary>In points: nothing on a card is smaller.</summary>
    public const float SmallestText = 14;
}
