namespace Ostrel.NoctovaPro;

/// <summary>What stands between the fields of the time machine's date and can't be chosen: colons, and the half of the day.</summary>
public class StaticTimeTab : Control
{
    private string? _defaultText;

    /// <summary>Of the small view.</summary>
    public SpriteText on { get; set; } = null!;

    /// <summary>Of the full view.</summary>
    public SpriteText off { get; set; } = null!;

    /// <summary>As wide as the text gets; without it, the text it begins with.</summary>
    public string DefaultText
    {
        get => _defaultText ?? on.Text;
        set => _defaultText = value;
    }

    public float Offset { get; set; }

    /// <summary>1 for the full view, 0 for the small one.</summary>
    public float TabAlpha
    {
        set
        {
            (on.alpha, off.alpha) = (1 - value, value);
            on.SetActive(value != 1);
            off.SetActive(value != 0);
        }
    }

    public string Text
    {
        get => on.Text;
        set => on.Text = off.Text = value;
    }

    public string CharacterSizeTag
    {
        set => off.characterSizeTag = value;
    }

    public float GetTextWidth(string str) => EvenSize(off.GetTextSizeSimple(str).X);
    public float GetTextWidthForCharacterSize(string str, float size) => EvenSize(off.GetTextWidthForCharacterSize(str, size));

    public void CalculateDesignSize(float fontSize) =>
        DesignSize = DesignSize with { X = GetTextWidthForCharacterSize(DefaultText, fontSize) - Math.Min(2 * Offset, 0) };
}
