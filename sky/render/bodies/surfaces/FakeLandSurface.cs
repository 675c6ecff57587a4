namespace Ostrel.Sky;

/// <summary>A piece of ground under a landed craft. It appears in the last moment of the flight there: the globe's own ground isn't fine enough.</summary>
public class FakeLandSurface : TemplateSurface
{
    private const float StartShift = 0.98f;

    private bool _hasFailed;

    /// <summary>A craft without it stands on its globe.</summary>
    public override bool IsReady => base.IsReady || _hasFailed;

    /// <summary>0 far away, 1 at the craft.</summary>
    public float FlyShift => SolarObject.IsEqualTo(InfoState.SkyObject) ? InfoState.FlyProgress
        : SolarObject.IsEqualTo(InfoState.PrevSkyObject) ? 1 - InfoState.FlyProgress : 0;

    /// <summary>How much of it is seen.</summary>
    public static float Share(float flyShift) => Math.Clamp((flyShift - StartShift) / (1 - StartShift), 0, 1);

    public override void ConfigureLoader()
    {
        if (Loader is not TemplateResourceLoaderObject loader)
            return;
        (loader.LoadingComplete, loader.LoadingFailed) = (LoadingComplete, lod => _hasFailed = lod >= 0);
        loader.SourcePath =
            $"{PathManager.FakelandSurfacePathPrefix?.Invoke(SolarObject)}/{loader.SourcePath}/{SolarObject.ParentName(TimeData.Jd)}/FakeSurface";
    }

    public override void UpdateMaterial()
    {
        var (jd, navigator) = (TimeData.Jd, SkyCoreBase.Navigator);
        UpdateLightDir(ToSun);
        var share = Share(FlyShift);
        UpdateColors(MainColor with { A = MainColor.A * Opacity * share });
        if (SolarObject.Parent(jd) is { } parent)
            UpdateShadowIntensity(ShadowBySize(parent.Radius
                / Vector3D.Distance(Viewer.Position, parent.GetPosition(jd, navigator)) * InfoState.ScreenGap / Viewer.UniversalTan));
    }
}
