using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The top of an info card: picture, name, kind with the marks of visibility, and the share button.</summary>
internal static class InfoCardHeaderTemplate
{
    private const float Height = 104;
    private const float Margin = 20;
    private const float Picture = 64;
    private const float TextLeft = 100;
    private const float Target = 40;
    private const float MarkSize = 18;

    // 34 points for letters of 28.
    private const float TightLines = 0.89f;

    [Resource("Templates/Cards/Header")]
    private static void Build(SceneObject root)
    {
        var icon = new SceneObject("icon", root)
            .Add<Control>(its => (its.Anchor, its.DesignSize, its.BorderMin) = ([MIN_SIDE, CENTER], new(Picture), new(Margin, 0)));

        // Beside the name there is room for the star and the share button.
        var title = root.AddText("title", "", "TextColor", "HeadlineSize", text =>
        {
            (text.Anchor, text.BorderMin, text.BorderMax, text.Multiline) = ([BOTH_SIDE, MAX_SIDE], new(TextLeft, 0), new(Margin + (2 * Target) + 8, 0), true);
            (text.Font, text.LineSpacing, text.MinCharacterSize) = (InterfaceFonts.Bold, TightLines, 16);
        });
        var comment = root.AddText("comment", "", "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) =
                ([BOTH_SIDE, MAX_SIDE], new(0, 18), new(TextLeft + (3 * (MarkSize + 4)) + 4, 0), new(Margin, 0)));
        var marks = new Sprite[3];
        string[] names = ["eye", "binoculars", "telescope"];
        for (var i = 0; i < marks.Length; i++)
        {
            var left = i * (MarkSize + 4);
            marks[i] = comment.SceneObject.AddIcon(names[i], names[i], "InfoCardIconOffColor", MarkSize, its =>
                (its.Anchor, its.BorderMin) = ([MIN_SIDE, CENTER], new Vector2(left - (3 * (MarkSize + 4)) - 4, 0)));
        }

        var share = new SceneObject("share", root);
        share.AddIconLooks("share");
        var button = share.Add<ButtonDisabled>(its =>
            (its.Anchor, its.DesignSize, its.BorderMax, its.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(Target), new(12, 12), true));
        root.Add<InfoCardHeader>(header =>
        {
            (header.Anchor, header.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, Height));
            (header.IconContainer, header.TitleText, header.CommentText, header.ShareButton) = (icon, title, comment, button);
            (header.EyeIcon, header.BinocularIcon, header.TelescopeIcon) = (marks[0], marks[1], marks[2]);
            (header.TitleBigBorder, header.CommentSmallBorder, header.TitleSmallBorder, header.CommentBigBorder) = (18, 54, 8, 78);
        });
    }
}
