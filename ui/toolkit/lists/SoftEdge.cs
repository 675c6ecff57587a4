using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Lets rows fade into their ground where they pass out of sight, and keeps some air between them and what stands beyond.</summary>
internal sealed class SoftEdge : Control
{
    /// <summary>Points; nothing is seen of the rows in the outer ones.</summary>
    public const float Height = 24;

    private const float Air = 8;
    private const int Strips = 12;
    private const float InFront = -100;

    /// <param name="list">Whose edge it is.</param>
    /// <param name="groundTag">Key of the style sheet for the colour under the rows.</param>
    /// <param name="side">The upper or the lower one.</param>
    public static SoftEdge AddTo(SceneObject list, string groundTag, AnchorRule side)
    {
        var home = new SceneObject("edge", list) { LocalPosition = new(0, 0, InFront) };
        for (var i = 0; i < Strips; i++)
        {
            var share = Math.Max(0, (((i + 0.5f) * Height / Strips) - Air) / (Height - Air));
            var strip = new SceneObject("strip", home).Add<Sprite>(it =>
            {
                it.ShowPlain();
                (it.Anchor, it.DesignSize) = ([BOTH_SIDE, side], new(0, Height / Strips));
                it.BorderMin = it.BorderMax = new(0, i * Height / Strips);
                it.colorTag = groundTag;
            });
            strip.alpha = 1 - (share * share * (3 - (2 * share)));
        }

        // Beside it stands the line between two columns.
        var edge = home.Add<SoftEdge>(it => (it.Anchor, it.DesignSize, it.BorderMin) = ([BOTH_SIDE, side], new(0, Height), new(1, 0)));
        home.SetLayer(list.Layer);
        UIUtils.ColorizeRecursively(home, Styles.Instance.ColorByKey);
        return edge;
    }
}
