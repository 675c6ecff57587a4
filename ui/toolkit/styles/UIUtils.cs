using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>Gives whole subtrees the colours and font sizes that their tags name. Whoever makes something from a template styles it so.</summary>
public static partial class UIUtils
{
    public static void ColorizeRecursively(SceneObject? transform, Func<string, Color> colorByKey)
    {
        foreach (var colored in Below(transform))
            colored.ColorizeByTag(colorByKey);
    }

    public static void ChangeFontRecursively(SceneObject? transform, Func<string, int> fontSizeByKey)
    {
        foreach (var colored in Below(transform))
            if (colored is SpriteText { CharacterSizeTag.Length: > 0 } text)
                text.BaseCharacterSize = fontSizeByKey(text.CharacterSizeTag);
    }

    /// <summary>Colours first, then font sizes.</summary>
    public static void ChangeStyleRecursively(SceneObject? transform, Func<string, Color> colorByKey, Func<string, int> fontSizeByKey)
    {
        ColorizeRecursively(transform, colorByKey);
        ChangeFontRecursively(transform, fontSizeByKey);
    }

    public static void BlockColorRecursively(SceneObject? transform, bool isBlocked)
    {
        foreach (var colored in Below(transform))
            colored.BlockColor = isBlocked;
    }

    /// <summary>Gives the links of a rich text their colour.</summary>
    public static string? ColorizeHrefs(string? text, Func<string, Color> colorByKey)
    {
        if (text == null)
            return null;
        var color = colorByKey("HrefColor");
        var tag = $"<color=#{(int)(color.R * 255):x2}{(int)(color.G * 255):x2}{(int)(color.B * 255):x2}{(int)(color.A * 255):x2}>";
        return LinkOpening().Replace(text, "$0" + tag).Replace("</a>", "</color></a>", StringComparison.Ordinal);
    }

    [GeneratedRegex("<a [^>]*>")]
    private static partial Regex LinkOpening();

    private static List<Colored> Below(SceneObject? transform)
    {
        // What a control does when it gets its colour may ask for the colours of others.
        var found = new List<Colored>();
        transform?.All(found);
        return found;
    }
}
