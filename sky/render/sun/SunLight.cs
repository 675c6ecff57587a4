using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// Gives the Sun its lens flares, also after it has been replaced, and tells its body in each frame how much of its light the Moon takes away.
/// </summary>
/// <remarks>It also tells all shaders whether the Sun spills light, which they may ask while the Sun is out of sight.</remarks>
[Order(-200)]
public sealed class SunLight : Component
{
    // The Sun isn't drawn any more once it has left the picture, but its flares must have the time to fade.
    private const double FadingSeconds = 0.3;

    private SolarScript? _solar;
    private Flares? _flares;
    private double _fadedAt;
    private ISkySettings? _settings;
    private bool _hasEffects;

    protected override void OnUpdate()
    {
        _solar ??= SceneObject.FindAny<SolarScript>();
        if (_solar?.GetSolarSceneObject(0) is not { } sun)
            return;
        if (sun is { SceneObject.Active: true, BodyObject: NxProBaseStarBody body })
        {
            _fadedAt = Clock.Game + FadingSeconds;
            body.SetEclipseGlowAlpha(1 - (SkyBehind.Atmosphere?.EclipseFactor ?? 1));
            if (_flares?.BaseBody != body)
                MakeFlares(_solar.SceneObject, body);
        }
        if (!_flares.IsAlive())
            return;
        _flares!.SceneObject.Active = Clock.Game < _fadedAt;
        if (_flares.BaseBody is { } star && SkyCoreBase.Navigator is { } navigator)
            _flares.SceneObject.Position = star.Viewer.AstroToScene(sun.SolarObject.GetPosition(star.TimeData.Jd, navigator), star.TimeData.Jd, true, false);
    }

    protected override void OnLateUpdate()
    {
        _settings ??= ServiceInitializer.Instance<ISkySettings>();
        if (_settings != null && _settings.PostEffects.Value != _hasEffects)
            Shader.Globals.Keyword("SUN_EFFECTS_ON", _hasEffects = !_hasEffects);
    }

    private void MakeFlares(SceneObject parent, NxProBaseStarBody body)
    {
        if (_flares.IsAlive())
            _flares!.SceneObject.Destroy();
        _flares = Resources.Load<Template>("Templates/Solar/Flares")?.Create(parent, root => root.Get<Flares>()!.BaseBody = body).Get<Flares>();
    }
}
