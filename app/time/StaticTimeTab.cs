namespace Ostrel.NoctovaPro;

/// <summary>What stands between the fields of the time machine's date and can't be chosen: colons, and the half of the day.</summary>
public class StaticTimeTab : Control
{
    private string? _defaultText;

    /// <summary>Of the small view.</summary>
    public SpriteText On { get; set; } = null!;

    /// <summary>Of the full view.</summary>
    public SpriteText Off { get; set; } = null!;

    /// <summary>As wide as the text gets; without it, the text it begins with.</summary>
    public string DefaultText
    {
        get => _defaultText ?? On.Text;
        set => _defaultText = value;
    }

    public float Offset { get; set; }

    /// <summary>1 for the full view, 0 for the small one.</summary>
    public float TabAlpha
    {
        set
        {
            (On.Alpha, Off.Alpha) = (1 - value, value);
            On.SetActive(value != 1);
            Off.SetActive(value != 0);
        }
    }

    public string Text
    {
        get => On.Text;
        set => On.Text = Off.Text = value;
    }

    public string CharacterSizeTag
    {
        set => Off.CharacterSizeTag = value;
    }

    public float GetTextWidth(string str) => EvenSize(Off.GetTextSizeSimple(str).X);
    public float GetTextWidthForCharacterSize(string str, float size) => EvenSize(Off.GetTextWidthForCharacterSize(str, size));

    public void CalculateDesignSize(float fontSize) =>
        DesignSize = DesignSize with { X = GetTextWidthForCharacterSize(DefaultText, fontSize) - Math.Min(2 * Offset, 0) };
}
