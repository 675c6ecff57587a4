namespace Ostrel.NoctovaPro;

/// <summary>A way out in the share sheet. It says at its right end what became of it.</summary>
public sealed class ShareRow : Button
{
    private const float Gap = 8;

    // From the template.
    public Sprite icon { get; set; } = null!;
    public SpriteText text { get; set; } = null!;
    public SpriteText state { get; set; } = null!;

    /// <summary>The answer stands whole, and the name of the way has the rest of the row.</summary>
    public void Tell(string answer)
    {
        state.Text = answer;
        text.BorderMax = text.BorderMax with { X = state.BorderMax.X + state.GetTextSizeSimple(answer).X + Gap };
    }
}
