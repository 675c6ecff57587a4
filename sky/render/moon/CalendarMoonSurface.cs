/*
 * Shows the Moon at a given moment on a mesh and pictures fetched by a level-of-detail loader.
 * OnCreate finds the Moon and adds the renderer and the loader; LoadResources then sets the paths
 * and starts loading. SetParams turns and scales the scene object and hands the direction of the
 * light to UpdateMaterial, which writes the shader's values. Nothing here follows the clock: each
 * new moment needs another call of SetParams.
 */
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

    private static readonly PropertyId _colorId = "_Color", _lightDirId = "_LightDir", _shadowTexId = "_ShadowTex", _lightTexId = "_LightTex",
        _softShadowId = "_SoftShadow", _brightnessId = "_Brightness", _fakeSizeId = "_FakeSize", _pointId = "_EarthShadowPoint",
        _umbraId = "_Umbra", _penumbraId = "_Penumbra", _umbraKId = "_UmbraK", _penumbraKId = "_PenumbraK",
        _bumpIntensityId = "_BumpIntensity", _aaFactorId = "_AAFactor", _shadowIntensityId = "_ShadowIntensity",
        _landingId = "_Landing", _contrastId = "_MoonTexContrastCoef";
    /// <summary>
    /// One instance serves all surfaces and its properties can be set, so it must only be read.
    /// </summary>
    private static readonly CalendarMoonSurfaceParams _usual = new() { SoftShadow = 1.5f, Brightness = 2, ShadowIntensity = 0.2f };

    private LodResourceLoaderObject? _loader;
    private MeshRenderer? _meshRenderer;
    private SolarObject? _solarObject;
    private Texture? _earthShadowTexture, _gradientTexture;

    public event Action? ResourcesLoaded;

    /// <summary>The folder of its pictures.</summary>
    public string MainTag { get; private set; } = "Moon";

    public bool IsReady => _loader != null && _loader.IsReady();

    public void LoadResources()
    {
        _earthShadowTexture ??= Resources.Load<Texture>("Textures/Planets/Sprites/Earth-shadow");
        _gradientTexture ??= Resources.Load<Texture>("Textures/Gradient");
        // The loader gets its paths, level and callback before it is told to load. Before OnCreate
        // there is no loader, and only the two textures are fetched.
        ConfigureLoader();
        _loader?.LoadResources();
    }

    public void UnloadResources()
    {
        (_earthShadowTexture, _gradientTexture) = (null, null);
        _loader?.UnloadResources();
    }

    /// <param name="param">Null for the usual look.</param>
    public void SetParams(double jd, CalendarMoonSurfaceParams? param)
    {
        // Until the loader is ready the call does nothing and remembers nothing, so the caller has
        // to repeat it later.
        if (!IsReady || _solarObject == null || SkyCoreBase.Navigator is not { } navigator || SkyCoreBase.Viewer is not { } viewer)
            return;
        var toMoon = _solarObject.GetPosition(jd, navigator) - navigator.Position(jd);
        var turn = InverseLookAtMoonRotation(jd, toMoon, navigator);
        // The right factor acts first: the Moon's own rotation is brought into the scene, then
        // turned along with the line of sight.
        SceneObject.LocalRotation = turn * viewer.AstroToScene(_solarObject.LocalRotation(jd, navigator), fixedCameraMode: false);
        // A Moon of 30 arc minutes gets 30 / 35, a scale of about 0.86.
        SceneObject.LocalScale = new Vector3((float)_solarObject.AngularSize(jd, navigator) / FullSize);

        var sun = -_solarObject.GetPosition(jd, Vector3D.Zero).Normalized;
        // Seen from the Moon the observer lies at -toMoon, so the negated product is the cosine
        // that Relief expects. Near full Moon it is about 1, and 19.9 - 20 is clamped to 0: no
        // relief. At 0.945 and below the relief is full.
        _meshRenderer?.SharedMaterial?.Set(_bumpIntensityId, MoonSurface.Relief(-Vector3D.Dot(sun, toMoon.Normalized)));
        var toSun = Vector3.Transform((Vector3)sun, turn);
        // The light takes the same turn as the ground. DirectionToLocal goes by the object's
        // rotation, so LocalRotation has to be set before this.
        UpdateMaterial(SceneObject.DirectionToLocal(viewer.AstroToScene((Vector3D)toSun, fixedCameraMode: false, ignoreViewerPosition: true)), param ?? _usual);
    }

    protected override void OnCreate()
    {
        _solarObject = ServiceInitializer.Instance<IObjects>()?.Moon;
        if (ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetMainTag(_solarObject) is { Length: > 0 } tag)
            MainTag = tag;
        _meshRenderer = SceneObject.Add<MeshRenderer>();
        _loader = SceneObject.Add<LodResourceLoaderObject>(it => (it.MeshRenderer, it.Shaders) = (_meshRenderer, ["moon"]));
    }

    /// <summary>Turns the line of sight to the Moon into the camera's, with the zenith up.</summary>
    private static Quaternion InverseLookAtMoonRotation(double jd, Vector3D moonPosition, INavigator navigator) =>
        (Quaternion)QuaternionD.Conjugate(QuaternionD.LookRotation(moonPosition.Normalized, navigator.Up(jd)));

    private void ConfigureLoader()
    {
        if (_loader == null)
            return;
        (_loader.NeededLOD, _loader.LoadingComplete) = (static () => Detail, LoadingComplete);
        _loader.TexturesPath = Path.Combine(Moons, MainTag);
        _loader.MeshPath = _solarObject?.ObjectModelType == SolarObject.ModelType.Custom ? Path.Combine(Moons, MainTag) : Path.Combine("Planets", "Default");
    }

    private void LoadingComplete(int lod)
    {
        // An object switched off while loading lets its pictures go again and raises no event, so
        // whoever shows it later must call LoadResources once more.
        if (SceneObject.Active)
            ResourcesLoaded?.Invoke();
        else
            UnloadResources();
    }

    private void UpdateMaterial(Vector3 light, CalendarMoonSurfaceParams param)
    {
        if (_meshRenderer?.SharedMaterial is not { } material)
            return;
        material.Set(_lightDirId, new Vector4(light, 0));

        // At night the shader itself leaves nothing but red light.
        material.Set(_colorId, Shader.Globals.Keywords.Contains("NIGHTMODE_ON")
            ? new Color(1, 1, 1) : VisualState.GetColorByKey?.Invoke(param.ColorTag ?? "CalendarMoon", null) ?? new Color(1, 1, 1));
        material.Set(_shadowTexId, _earthShadowTexture);
        material.Set(_lightTexId, _gradientTexture);
        material.Set(_softShadowId, param.SoftShadow);
        material.Set(_brightnessId, param.Brightness * BrightnessUnit);
        material.Set(_contrastId, Contrast);
        // The two parts add up to 1: the usual 0.2 gives 0.2 and 0.8.
        material.Set(_shadowIntensityId, new Vector4(param.ShadowIntensity, 1 - param.ShadowIntensity, 0, 0));
        // From here on, values that MoonSurface works out live are fixed: the true size, zeros for
        // the Earth's shadow, the upper end of Sharpness (3 + 3), and the Landing of a viewer two
        // radii away or more.
        material.Set(_fakeSizeId, 1);
        material.Set(_pointId, Vector4.Zero);
        foreach (var none in (ReadOnlySpan<PropertyId>)[_umbraId, _penumbraId, _umbraKId, _penumbraKId])
            material.Set(none, 0);
        material.Set(_aaFactorId, 6);
        material.Set(_landingId, 1);
    }
}
