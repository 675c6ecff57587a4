namespace Ostrel.Sky;

/// <summary>A globe that shines by itself, in the colours of its spectral class.</summary>
public class BaseStarBody : SolarBody
{
    /// <summary>Set in the template: the upper temperature of the spectral class, in kelvins.</summary>
    public int SpectralType { get; set; } = 6000;
    public StarColors ColorSettings { get; private set; } = StarColors.Of(6000);

    protected NewStarSurface? StarSurface
    {
        get
        {
            foreach (var surface in Surfaces.Values)
                if (surface is NewStarSurface star)
                    return star;
            return null;
        }
    }

    public override void Init(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(solarObject, timeData, viewer, infoState, mainTag);
        Opacity = 1;
        SpectralTypeUpdated();
    }

    public void SpectralTypeUpdated()
    {
        ColorSettings = StarColors.Of(SpectralType);
        if (GetSurface("Sun2") is NewStarSurface star)
        {
            (star.DetailColor, star.Detail2Color, star.ActivityColor) = (ColorSettings.Detail, ColorSettings.Detail2, ColorSettings.Activity);
            star.UpdateColors();
        }
        if (GetSurface("Corona") is CoronaSurface corona)
            corona.MainColor = ColorSettings.Corona;
        if (GetSurface("Prominences") is ProminencesSurface prominences)
            prominences.MainColor = ColorSettings.Prominence;
    }

    // The style doesn't colour stars.
    public override void ColorModeChanged() { }
}
