namespace Ostrel.Sky;

/// <summary>A model that grows dark in the shadow of the Earth.</summary>
public sealed class NxProSatelliteModelSurface : SatelliteModelSurface
{
    /// <summary>No part is brighter than the light that falls on it; whose colour was asked for doesn't matter.</summary>
    public override void UpdateColor(Color color)
    {
        if (!IsReady || TimeData == null || Satellite == null)
            return;
        var light = Styles.Instance.ColorByKey(Satellite.CheckInEarthShadow(TimeData.Jd) ? "objectSatelliteInShadow" : "objectSatellite");
        var share = Sunlight;
        foreach (var (material, main, reflect) in Materials)
        {
            material.Set(ColorId, Lit(main));
            if (material.Has(ReflectColorId))
                material.Set(ReflectColorId, Lit(reflect));
        }

        Color Lit(Color own) =>
            new(Math.Min(light.R, own.R) * share, Math.Min(light.G, own.G) * share, Math.Min(light.B, own.B) * share, Math.Min(light.A, own.A));
    }
}
