using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The Moon before the camera of <see cref="CalendarMoonPhoto"/>: turned, lit and as large as it is seen from here at one moment.</summary>
public sealed class CalendarMoonSurface : Component
{
    private const string Moons = "Moons";

    // Of the usual pictures: enough for those that a calendar shows.
    private const int Detail = 2;

    // 35 arc minutes. The nearest Moon fills a little less than the picture.
    private const float FullSize = 0.010181087f;

    // A brightness of 2 shows the ground as it is in the sky.
    private const float BrightnessUnit = 0.61f, Contrast = 1.25f;

    private static readonly PropertyId ColorId = "_Color", LightDirId = "_LightDir", ShadowTexId = "_ShadowTex", LightTexId = "_LightTex",
        SoftShadowId = "_SoftShadow", BrightnessId = "_Brightness", FakeSizeId = "_FakeSize", PointId = "_EarthShadowPoint",
        UmbraId = "_Umbra", PenumbraId = "_Penumbra", UmbraKId = "_UmbraK", PenumbraKId = "_PenumbraK",
        BumpIntensityId = "_BumpIntensity", AAFactorId = "_AAFactor", ShadowIntensityId = "_ShadowIntensity",
        LandingId = "_Landing", ContrastId = "_MoonTexContrastCoef";
    private static readonly CalendarMoonSurfaceParams Usual = new() { SoftShadow = 1.5f, Brightness = 2, ShadowIntensity = 0.2f };

    private LodResourceLoaderObject? loader;
    private MeshRenderer? meshRenderer;
    private SolarObject? solarObject;
    private Texture? earthShadowTexture, gradientTexture;

    public event Action? ResourcesLoaded;

    /// <summary>The folder of its pictures.</summary>
    public string MainTag { get; private set; } = "Moon";

    public bool IsReady => loader != null && loader.IsReady();

    public void LoadResources()
    {
        earthShadowTexture ??= Resources.Load<Texture>("Textures/Planets/Sprites/Earth-shadow");
        gradientTexture ??= Resources.Load<Texture>("Textures/Gradient");
        ConfigureLoader();
        loader?.LoadResources();
    }

    public void UnloadResources()
    {
        (earthShadowTexture, gradientTexture) = (null, null);
        loader?.UnloadResources();
    }

    /// <param name="param">Null for the usual look.</param>
    public void SetParams(double jd, CalendarMoonSurfaceParams? param)
    {
        if (!IsReady || solarObject == null || SkyCoreBase.Navigator is not { } navigator || SkyCoreBase.Viewer is not { } viewer)
            return;
        var toMoon = solarObject.GetPosition(jd, navigator) - navigator.Position(jd);
        var turn = InverseLookAtMoonRotation(jd, toMoon, navigator);
        SceneObject.LocalRotation = turn * viewer.AstroToScene(solarObject.LocalRotation(jd, navigator), fixedCameraMode: false);
        SceneObject.LocalScale = new Vector3((float)solarObject.AngularSize(jd, navigator) / FullSize);

        var sun = -solarObject.GetPosition(jd, Vector3D.zero).normalized;
        meshRenderer?.SharedMaterial?.Set(BumpIntensityId, MoonSurface.Relief(-Vector3D.Dot(sun, toMoon.normalized)));
        var toSun = Vector3.Transform((Vector3)sun, turn);
        UpdateMaterial(SceneObject.DirectionToLocal(viewer.AstroToScene((Vector3D)toSun, fixedCameraMode: false, ignoreViewerPosition: true)), param ?? Usual);
    }

    protected override void OnCreate()
    {
        solarObject = ServiceInitializer.Instance<IObjects>()?.Moon;
        if (ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetMainTag(solarObject) is { Length: > 0 } tag)
            MainTag = tag;
        meshRenderer = SceneObject.Add<MeshRenderer>();
        loader = SceneObject.Add<LodResourceLoaderObject>(it => (it.MeshRenderer, it.Shaders) = (meshRenderer, ["moon"]));
    }

    /// <summary>Turns the line of sight to the Moon into the camera's, with the zenith up.</summary>
    private static Quaternion InverseLookAtMoonRotation(double jd, Vector3D moonPosition, INavigator navigator) =>
        (Quaternion)QuaternionD.Conjugate(QuaternionD.LookRotation(moonPosition.normalized, navigator.Up(jd)));

    private void ConfigureLoader()
    {
        if (loader == null)
            return;
        (loader.NeededLOD, loader.LoadingComplete) = (static () => Detail, LoadingComplete);
        loader.TexturesPath = Path.Combine(Moons, MainTag);
        loader.MeshPath = solarObject?.ObjectModelType == SolarObject.ModelType.Custom ? Path.Combine(Moons, MainTag) : Path.Combine("Planets", "Default");
    }

    private void LoadingComplete(int lod)
    {
        if (SceneObject.Active)
            ResourcesLoaded?.Invoke();
        else
            UnloadResources();
    }

    private void UpdateMaterial(Vector3 light, CalendarMoonSurfaceParams param)
    {
        if (meshRenderer?.SharedMaterial is not { } material)
            return;
        material.Set(LightDirId, new Vector4(light, 0));

        // At night the shader itself leaves nothing but red light.
        material.Set(ColorId, Shader.Globals.Keywords.Contains("NIGHTMODE_ON")
            ? new Color(1, 1, 1) : VisualState.GetColorByKey?.Invoke(param.ColorTag ?? "CalendarMoon", null) ?? new Color(1, 1, 1));
        material.Set(ShadowTexId, earthShadowTexture);
        material.Set(LightTexId, gradientTexture);
        material.Set(SoftShadowId, param.SoftShadow);
        material.Set(BrightnessId, param.Brightness * BrightnessUnit);
        material.Set(ContrastId, Contrast);
        material.Set(ShadowIntensityId, new Vector4(param.ShadowIntensity, 1 - param.ShadowIntensity, 0, 0));
        material.Set(FakeSizeId, 1);
        material.Set(PointId, Vector4.Zero);
        foreach (var none in (ReadOnlySpan<PropertyId>)[UmbraId, PenumbraId, UmbraKId, PenumbraKId])
            material.Set(none, 0);
        material.Set(AAFactorId, 6);
        material.Set(LandingId, 1);
    }
}
