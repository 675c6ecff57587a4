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
        foreach (var (material, main, reflect) in Materials)
        {
            material.Set(ColorId, Min(light, main));
            if (material.Has(ReflectColorId))
                material.Set(ReflectColorId, Min(light, reflect));
        }
    }

    private static Color Min(Color a, Color b) => new(Math.Min(a.R, b.R), Math.Min(a.G, b.G), Math.Min(a.B, b.B), Math.Min(a.A, b.A));
}
