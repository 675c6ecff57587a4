namespace Ostrel.NoctovaPro;

/// <summary>A way out in the share sheet. It says at its right end what became of it.</summary>
public sealed class ShareRow : Button
{
    private const float Gap = 8;

    // From the template.
    public Sprite Icon { get; set; } = null!;
    public SpriteText Text { get; set; } = null!;
    public SpriteText State { get; set; } = null!;

    /// <summary>The answer stands whole, and the name of the way has the rest of the row.</summary>
    public void Tell(string answer)
    {
        State.Text = answer;
        Text.BorderMax = Text.BorderMax with { X = State.BorderMax.X + State.GetTextSizeSimple(answer).X + Gap };
    }
}
