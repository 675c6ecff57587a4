using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The model of a spacecraft, whose shadows are deeper over the day side of its body than over the night.</summary>
public class MissionSurface : TemplateSurface
{
    private Data.Satellite? _satelliteData;

    /// <summary>Set in the template, as the next one: how much of its own night is seen, and the rest.</summary>
    public Vector2 shadowIntensityOnDarkSide { get; set; } = new(0.5f, 0.5f);
    public Vector2 shadowIntensityOnLightSide { get; set; } = new(0.2f, 0.8f);

    /// <summary>Of an artificial satellite; none for other craft.</summary>
    public Data.Satellite? SatelliteData => _satelliteData ??= solarObject.type == SkyObjectType.Satellite
        ? ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Get<Data.Satellite>((solarObject.type, solarObject.id)) : null;

    public override void ConfigureLoader()
    {
        if (Loader is not TemplateResourceLoaderObject loader)
            return;
        loader.LoadingComplete = LoadingComplete;
        var folder = PathManager.MissionSurfacePathPrefix?.Invoke(solarObject);
        if (solarObject.type == SkyObjectType.Satellite)
        {
            loader.SourcePath = $"{folder}/{ModelName.Plain(SatelliteData?.Model)}";
            return;
        }
        var tag = ServiceInitializer.Instance<IMissionsProvider>()?.Mission(solarObject.id)?.modelTag;
        loader.SourcePath = $"{folder}/{loader.SourcePath}/{solarObject.ParentName(timeData.Jd)}/{ModelName.Plain(string.IsNullOrEmpty(tag) ? MainTag : tag)}";
    }

    public override void UpdateTransformation()
    {
        if (SatelliteData != null)
            SceneObject.LocalRotation = Quaternion.Identity;
        base.UpdateTransformation();
    }

    public override void UpdateMaterial()
    {
        var (jd, navigator) = (timeData.Jd, SkyCoreBase.Navigator);
        UpdateLightDir(ToSun);
        UpdateColors(mainColor with { A = mainColor.A * opacity * InfoState.AnimationAlpha(solarObject, jd) });
        if (solarObject.Parent(jd) is not { } parent)
            return;
        var up = (solarObject.GetPosition(jd, navigator) - parent.GetPosition(jd, navigator)).normalized;
        UpdateShadowIntensity(ShadowAt((float)Vector3D.Dot(ToSun, up)));
    }

    /// <param name="height">Sine of the Sun's height over the ground below.</param>
    public Vector2 ShadowAt(float height) => Vector2.Lerp(shadowIntensityOnDarkSide, shadowIntensityOnLightSide, Math.Clamp(height + 0.5f, 0, 1));
}
