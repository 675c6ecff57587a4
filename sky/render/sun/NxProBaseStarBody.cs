/*
 * Gives the Sun's surface its colours, at Init and again on each ColorModeChanged, and hands it
 * the strength of the eclipse glow.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The Sun, in the colours of the style.</summary>
public sealed class NxProBaseStarBody : BaseStarBody
{
    public override void Init(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(solarObject, timeData, viewer, infoState, mainTag);
        ColorModeChanged();
    }

    public override void ColorModeChanged()
    {
        if (StarSurface is not { } star)
            return;
        // Without a hook the tint is white, which leaves Detail2 as the settings have it.
        var tint = VisualState.GetColorByKey?.Invoke("object", null) ?? new Color(1, 1, 1);
        star.MainColor = SolarColors.Of(SolarObject.Name);
        star.Detail2Color = ColorSettings.Detail2 * new Vector3(tint.R, tint.G, tint.B);
        // Detail2Color reaches a loaded material only through this call; MainColor waits for
        // UpdateMaterial.
        star.UpdateColors();
    }

    /// <summary>How much of the Sun's light the Moon takes away.</summary>
    public void SetEclipseGlowAlpha(float alpha)
    {
        if (StarSurface is { } star)
            star.EclipseGlowAlpha = alpha;
    }
}
