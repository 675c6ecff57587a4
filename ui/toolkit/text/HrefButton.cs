namespace Ostrel;

/// <summary>Lies unseen over one line of a link.</summary>
public sealed class HrefButton : Button
{
    /// <summary>Which link of the text it belongs to.</summary>
    public HrefInfo? Link { get; set; }
}
