using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The star field of the program: its stars grow with the brightness setting and the zoom, and fade in daylight; towns take the faint ones.</summary>
public sealed class NxProStarsScript : StarsScript
{
    private const double DefaultFov = 60;
    private const float TwinklingMultiplier = 0.5f;

    // Degrees: in a wider field faint stars are small, white and many, and points are enough for them. Through binoculars they have colours.
    private const double FieldOfPoints = 30;

    private static readonly PropertyId _powerId = "_Power", _refMeshRadiusId = "_RefMeshRadius", _limitMagnitudeId = "_LimitMagnitude", _twinklingId = "_Twinkling";

    private ISkySettings? _settings;
    private float _limitMagnitude;
    private float _power = 2;
    private float _twinkling;
    private float _dimmed = 1;

    public StAtmosphere? Atmosphere { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _settings = ServiceInitializer.Instance<ISkySettings>();
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged += OnEffectsChanged;
        if (Objects != null)
            Objects.ObjectsUpdated += OnObjectsUpdated;
    }

    protected override void OnDestroy()
    {
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged -= OnEffectsChanged;
        if (Objects != null)
            Objects.ObjectsUpdated -= OnObjectsUpdated;
        base.OnDestroy();
    }

    protected override void OnUpdate()
    {
        UpdateStarParams(force: false);
        if (Trails != null)
            Trails.Transparency = Atmosphere?.StarsLeft ?? 1;
        base.OnUpdate();
    }

    public bool ContainedInMesh(Star star) => PlaceOf(star) != null;

    /// <summary>1 at 60 degrees and wider, one more with each halving of the field.</summary>
    public static double ZoomCoef => Math.Max(0, Math.Log2(DefaultFov / (SkyCoreBase.Viewer?.UniversalFieldOfView ?? DefaultFov))) + 1;

    /// <summary>What <see cref="RadiusOnScreen"/> needs, once for many stars.</summary>
    public (float FakeLimitMagnitude, float Power) MeshParameters => (_limitMagnitude, _power);

    /// <summary>Pixels; 0 for a star that isn't drawn.</summary>
    public float RadiusOnScreen(int bufferIndex, int indexInBuffer, float fakeLimitMagnitude, float power)
    {
        var normal = StarMeshes[bufferIndex]!.Normals[4 * indexInBuffer];
        return StarSize.OnScreen(Math.Abs(normal.Y) * _dimmed, normal.Z, fakeLimitMagnitude, power, Stars[bufferIndex].Scale);
    }

    /// <summary>Half size in pixels and share of light of a star of this magnitude, as the field is drawn now; no light when it isn't drawn.</summary>
    public (float Radius, float Light) Shine(float magnitude)
    {
        var radius = Stars.Count == 0 ? 0 : Radius(magnitude, 0);
        var share = Math.Min(radius / StarSize.MinRadius, 1);

        // Steady, but as large and bright as a twinkling star is on average.
        return (Math.Max(radius, StarSize.MinRadius) * (1 - (0.225f * _twinkling)), share * share * share * (1 - (0.125f * _twinkling)));
    }

    /// <summary>Whether one notices a star and may ask for its name; what is drawn last is only guessed at.</summary>
    public bool IsNoticed(float magnitude)
    {
        const float Noticed = 0.3f;
        return Shine(magnitude).Light * Math.Clamp(3 * (_limitMagnitude - magnitude), 0, 1) >= Noticed;
    }

    public bool IsNoticed(Star star) => IsNoticed(star.Magnitude);

    /// <param name="force">Without what moves, for a capture.</param>
    public void UpdateStarParams(bool force)
    {
        if (_settings == null)
            return;
        (_power, _dimmed) = (StarSize.Power(ZoomCoef), StarSize.Dimmed(Atmosphere?.TakenFromStars ?? 0));
        _limitMagnitude = SkyUtils.FaintestStar(_settings, SkyCoreBase.Viewer?.UniversalFieldOfView ?? DefaultFov);
        SetStarParameters(_settings.Brightness.Value, SkyCoreBase.Viewer?.Scale ?? 0);
        Shader.Globals.Set(_limitMagnitudeId, _limitMagnitude);
        _twinkling = _settings.StarTwinkling.Value && !force ? TwinklingMultiplier * (Atmosphere?.BrightnessScale ?? 0) : 0;
        Shader.Globals.Set(_twinklingId, _twinkling);
    }

    protected override void SetStarParameters(float magnitude, float scale)
    {
        for (var i = 0; i < Stars.Count; i++)
        {
            var mesh = Stars[i];
            if (i < UsualBuffers)
            {
                (mesh.Scale, mesh.Alpha, mesh.Limit) = (RadiusScale(i, magnitude, scale), 1, Limit(i, magnitude, Math.Clamp(scale, 0, 1)));
                mesh.Renderer.AsPoints = !mesh.IsBright && SkyCoreBase.Viewer?.UniversalFieldOfView > FieldOfPoints;
            }
            else if (Stars[i + 1 - UsualBuffers] is var like)
                (mesh.Scale, mesh.Alpha, mesh.Limit) = (like.Scale, like.Alpha, like.Limit);
        }
    }

    protected override float RadiusScale(int bufferIndex, float magnitude, float scale) =>
        MathF.Pow(2, (2 * magnitude) - 1) * 1.5f * (float)ZoomCoef * Utils.PixelScale(0);

    protected override float DrawnRadius(float magnitude, int mesh) =>
        Math.Max(StarSize.MinRadius, Radius(magnitude, mesh));

    private float Radius(float magnitude, int mesh) =>
        StarSize.OnScreen(StarSize.MeshRadius(magnitude) * _dimmed, magnitude, float.PositiveInfinity, _power, Stars[mesh].Scale);

    protected override void SetAdditionalParams(StarMesh who)
    {
        var material = who.Renderer.Material;
        material?.Set(_powerId, _power);
        material?.Set(_refMeshRadiusId, StarSize.RefMeshRadius);

        if (who is DeepStarMesh deep)
            deep.Faintest = StarSize.Faintest(_limitMagnitude, _power, who.Scale, _dimmed);

        // Stars are sorted by brightness, so what nobody sees is the end of the mesh. Those that came later are few and stand in any order.
        if (who.IsSorted && who.SharedMesh is { } mesh)
            who.Renderer.Quads = StarSize.CountVisible(mesh.Normals, _limitMagnitude, _power, who.Scale, _dimmed);
    }

    private void OnEffectsChanged() => UpdateStarParams(_settings!.TemporarilyDisableEffects.Value);

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? objects)
    {
        if (type != SkyObjectType.Star || objects == null)
            return;
        foreach (var star in objects.OfType<Star>())
            AddStar(star);
    }
}
