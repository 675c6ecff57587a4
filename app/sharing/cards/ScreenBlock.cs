namespace Ostrel.NoctovaPro;

/// <summary>Marks a part of a card that is made for a screen, in points: a graph, a chart, an icon. A card draws it twice as large.</summary>
internal sealed class ScreenBlock : Component
{
    private const float Scale = 2;

    /// <summary>Gives a card, and all that has been made in it meanwhile, the scale of its picture.</summary>
    public static void SetScales(Control card)
    {
        card.ForcedScaleRecursive = 1;
        var blocks = new List<ScreenBlock>();
        card.SceneObject.All(blocks);
        foreach (var block in blocks)
            block.SceneObject.Get<Control>()?.ForcedScaleRecursive = Scale;
    }
}
