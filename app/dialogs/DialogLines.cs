using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Short facts in a dialog, one below the other. One that is too long for its line gets a second.</summary>
/// <param name="home">The dialog's content.</param>
/// <param name="top">Points from its upper edge.</param>
public sealed class DialogLines(SceneObject home, float top = 0)
{
    public const float Height = 22;
    private const float SecondHeight = 16;

    private readonly List<SpriteText> _texts = [];
    private float _extra;

    public SpriteText Add(string name, string color = "SecondaryTextColor")
    {
        var line = home.AddText(name, "", color, "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMax, text.Multiline) =
                ([BOTH_SIDE, MAX_SIDE], new(0, Height), new(0, top + (_texts.Count * Height)), true));
        _texts.Add(line);
        return line;
    }

    /// <summary>Places those that say something, and gives the content the height that they need.</summary>
    /// <param name="content">What holds them.</param>
    /// <param name="boxWidth">Points.</param>
    public void Fit(Control content, float boxWidth)
    {
        var (before, at, width) = (_extra, top, boxWidth - content.BorderMin.X - content.BorderMax.X);
        foreach (var text in _texts)
        {
            var height = text.Text.Length == 0 ? 0 : text.GetTextSizeSimple(text.Text).X > width ? Height + SecondHeight : Height;
            (text.DesignSize, text.BorderMax) = (new(0, height), new(0, at));
            at += height;
        }

        _extra = at - top - (_texts.Count * Height);
        content.DesignSize += new Vector2(0, _extra - before);
    }
}
