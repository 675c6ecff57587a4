namespace Ostrel.Sky;

/// <summary>A model that grows dark in the shadow of the Earth, and is black before the Sun.</summary>
public sealed class NxProSatelliteModelSurface : SatelliteModelSurface
{
    private static readonly PropertyId _skyColorId = "_SkyColor";

    /// <summary>No part is brighter than the light that falls on it; whose colour was asked for doesn't matter.</summary>
    public override void UpdateColor(Color color)
    {
        if (!IsReady || TimeData == null || Satellite == null || Viewer == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        var light = Styles.Instance.ColorByKey(Satellite.CheckInEarthShadow(TimeData.Jd) ? "objectSatelliteInShadow" : "objectSatellite");
        var share = Satellite.IsBeforeSun(TimeData.Jd, navigator) ? 0 : Sunlight;
        var sky = SkyBehind.Of(Satellite, TimeData.Jd, Viewer);
        foreach (var (material, main, reflect) in Materials)
        {
            material.Set(ColorId, Lit(main));
            material.Set(_skyColorId, sky);
            if (material.Has(ReflectColorId))
                material.Set(ReflectColorId, Lit(reflect));
        }

        Color Lit(Color own) =>
            new(Math.Min(light.R, own.R) * share, Math.Min(light.G, own.G) * share, Math.Min(light.B, own.B) * share, Math.Min(light.A, own.A));
    }
}
