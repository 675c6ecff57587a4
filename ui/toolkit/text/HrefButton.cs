namespace Ostrel;

/// <summary>Lies unseen over one line of a link.</summary>
public sealed class HrefButton : Button
{
    /// <summary>Which link of the text it belongs to.</summary>
    public HrefInfo? Link { get; set; }

    /// <summary>Makes it seen, to look for faults.</summary>
    public Sprite? S { get; set; }

    public void SetRandomColor()
    {
        if (S != null)
            S.Color = new(RandomSource.Value, RandomSource.Value, RandomSource.Value);
    }
}
