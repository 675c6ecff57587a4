using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The model of a spacecraft, whose shadows are deeper over the day side of its body than over the night.</summary>
public class MissionSurface : TemplateSurface
{
    private Data.Satellite? _satelliteData;

    /// <summary>Set in the template, as the next one: how much of its own night is seen, and the rest.</summary>
    public Vector2 ShadowIntensityOnDarkSide { get; set; } = new(0.5f, 0.5f);
    public Vector2 ShadowIntensityOnLightSide { get; set; } = new(0.2f, 0.8f);

    /// <summary>Of an artificial satellite; none for other craft.</summary>
    public Data.Satellite? SatelliteData => _satelliteData ??= SolarObject.Type == SkyObjectType.Satellite
        ? ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Get<Data.Satellite>((SolarObject.Type, SolarObject.Id)) : null;

    public override void ConfigureLoader()
    {
        if (Loader is not TemplateResourceLoaderObject loader)
            return;
        loader.LoadingComplete = LoadingComplete;
        var folder = PathManager.MissionSurfacePathPrefix?.Invoke(SolarObject);
        if (SolarObject.Type == SkyObjectType.Satellite)
        {
            loader.SourcePath = $"{folder}/{ModelName.Plain(SatelliteData?.Model)}";
            return;
        }
        var tag = ServiceInitializer.Instance<IMissionsProvider>()?.Mission(SolarObject.Id)?.ModelTag;
        loader.SourcePath = $"{folder}/{loader.SourcePath}/{SolarObject.ParentName(TimeData.Jd)}/{ModelName.Plain(string.IsNullOrEmpty(tag) ? MainTag : tag)}";
    }

    public override void UpdateTransformation()
    {
        if (SatelliteData != null)
            SceneObject.LocalRotation = Quaternion.Identity;
        base.UpdateTransformation();
    }

    public override void UpdateMaterial()
    {
        var (jd, navigator) = (TimeData.Jd, SkyCoreBase.Navigator);
        UpdateLightDir(ToSun);
        UpdateColors(MainColor with { A = MainColor.A * Opacity * InfoState.AnimationAlpha(SolarObject, jd) });
        if (SolarObject.Parent(jd) is not { } parent)
            return;
        var up = (SolarObject.GetPosition(jd, navigator) - parent.GetPosition(jd, navigator)).Normalized;
        UpdateShadowIntensity(ShadowAt((float)Vector3D.Dot(ToSun, up)));
    }

    /// <param name="height">Sine of the Sun's height over the ground below.</param>
    public Vector2 ShadowAt(float height) => Vector2.Lerp(ShadowIntensityOnDarkSide, ShadowIntensityOnLightSide, Math.Clamp(height + 0.5f, 0, 1));
}
