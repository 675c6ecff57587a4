namespace Ostrel.NoctovaPro;

/// <summary>One fact about a night: its name at the left, its value at the right.</summary>
public sealed class StargazingInfoItem : Control
{
    /// <summary>Of the letters, in points. What fits only with smaller ones is hard to read.</summary>
    public const float SmallestSize = 11;

    private const float Gap = 12;

    // From the template.
    public SpriteText textDescription { get; set; } = null!;
    public SpriteText value { get; set; } = null!;

    public string Description { set => textDescription.Text = value; }
    public string Mean { set => this.value.Text = value; }

    /// <summary>Where both need it they share the row with smaller letters, and where that doesn't help the value stands alone.</summary>
    public void Fit()
    {
        var (room, letters) = (size.X / PixelScale, textDescription.BaseCharacterSize);
        while (letters > SmallestSize && WidthAt(letters) > room)
            letters--;
        var hasName = room == 0 || WidthAt(letters) <= room;
        var name = hasName ? MathF.Ceiling(textDescription.GetTextWidthForCharacterSize(textDescription.Text, letters)) : 0;
        textDescription.SetActive(hasName);

        // Each text finds the size for its part of the row by itself.
        textDescription.BorderMax = new(hasName && room > 0 ? room - name : 0, 0);
        value.BorderMin = new(hasName ? name + Gap - 1 : 0, 0);

        float WidthAt(float size) => textDescription.GetTextWidthForCharacterSize(textDescription.Text, size) + Gap
            + value.GetTextWidthForCharacterSize(value.Text, size);
    }
}
