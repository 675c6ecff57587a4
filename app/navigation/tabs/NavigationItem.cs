namespace Ostrel.NoctovaPro;

/// <summary>One tab: leads back to the screen whose icon it shows.</summary>
public sealed class NavigationItem : Button
{
    /// <summary>In points, like the gap to the next one.</summary>
    public const float FullWidth = 56;
    public const float Gap = 4;

    /// <summary>Set in the template.</summary>
    public Sprite Icon { get; set; } = null!;

    /// <summary>The place of its state in the opened stack.</summary>
    public int Key { get; private set; } = -1;

    /// <summary>From the left.</summary>
    public int Site { get; set; } = -1;
    public IPanelState PanelState { get; private set; } = null!;

    /// <summary>0 at the right edge, where nobody sees it, 1 in its place.</summary>
    public float Arrival { get; set; }

    public void Init(int key, int site, IPanelState state)
    {
        (Key, Site, PanelState) = (key, site, state);
        if (state.IconTemplate?.Peek<SpriteBase>() is not { } icon)
            return;
        Icon.Material = icon.Material;
        Icon.CopyIcon(icon);
    }

    /// <param name="step">From one tab to the next, less than its width where there are many.</param>
    /// <param name="room">Width of the row.</param>
    public void Place(float step, float room, bool isLast)
    {
        var rest = Site * step;
        var left = rest + ((room - rest) * (1 - Arrival));
        BorderMin = BorderMin with { X = WholePixel(left) };
        DesignSize = DesignSize with { X = isLast ? FullWidth : Math.Min(FullWidth, MathF.Floor(step) - Gap) };
        var way = Math.Clamp((room - left - FullWidth) / Math.Max(room - rest - FullWidth, 1), 0, 1);
        Alpha = AnimatedEntity<float>.ProgressCurveValue(way, Curve.OutQuad);
    }
}
