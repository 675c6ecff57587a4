namespace Ostrel;

/// <summary>What the interface's texts are drawn with.</summary>
public static class InterfaceFonts
{
    public static SpriteFontDefinition Regular { get; } = new(Font.Find("main"));
    public static SpriteFontDefinition Bold { get; } = new(Font.Find("main-bold"));
}
