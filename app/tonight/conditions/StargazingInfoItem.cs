namespace Ostrel.NoctovaPro;

/// <summary>One fact about a night: its name at the left, its value at the right.</summary>
public sealed class StargazingInfoItem : Control
{
    /// <summary>Of the letters, in points. What fits only with smaller ones is hard to read.</summary>
    public const float SmallestSize = 11;

    private const float Gap = 12;

    // From the template.
    public SpriteText TextDescription { get; set; } = null!;
    public SpriteText Value { get; set; } = null!;

    public string Description { set => TextDescription.Text = value; }
    public string Mean { set => this.Value.Text = value; }

    private float Room => PixelSize.X / PixelScale;

    /// <summary>The largest letters that leave room for both texts; none are smaller than the smallest.</summary>
    public float FittingSize()
    {
        var letters = Styles.Instance.FontSizeByKey(Value.CharacterSizeTag);
        while (letters > SmallestSize && WidthAt(letters) > Room)
            letters--;
        return letters;
    }

    /// <summary>Where the name has no room beside the value, that stands alone.</summary>
    /// <param name="letters">Of all rows: different ones would look like a mistake.</param>
    public void Fit(float letters)
    {
        TextDescription.BaseCharacterSize = Value.BaseCharacterSize = letters;
        var hasName = Room == 0 || WidthAt(letters) <= Room;
        var name = hasName ? MathF.Ceiling(TextDescription.GetTextWidthForCharacterSize(TextDescription.Text, letters)) : 0;
        TextDescription.SetActive(hasName);
        TextDescription.BorderMax = new(hasName && Room > 0 ? Room - name : 0, 0);
        Value.BorderMin = new(hasName ? name + Gap - 1 : 0, 0);
    }

    private float WidthAt(float size) => TextDescription.GetTextWidthForCharacterSize(TextDescription.Text, size) + Gap
        + Value.GetTextWidthForCharacterSize(Value.Text, size);
}
