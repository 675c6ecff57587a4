namespace Ostrel.Sky;

/// <summary>Gives the Sun its lens flares, also after it has been replaced, and tells its body in each frame how much of its light the Moon takes away.</summary>
[Order(-200)]
public sealed class SunLight : Component
{
    private SolarScript? _solar;
    private SceneObject? _flares;

    protected override void OnUpdate()
    {
        _solar ??= SceneObject.FindAny<SolarScript>();
        if (_solar?.GetSolarSceneObject(0) is not { SceneObject.Active: true, BodyObject: NxProBaseStarBody body } sun) return;
        body.SetEclipseGlowAlpha(1 - (SkyBehind.Atmosphere?.EclipseFactor ?? 1));
        if (!_flares.IsAlive()) _flares = MakeFlares(sun.SceneObject, body);
    }

    private static SceneObject? MakeFlares(SceneObject sun, NxProBaseStarBody body) =>
        Resources.Load<Template>("Templates/Solar/Flares")?.Create(sun, root => root.Get<Flares>()!.baseBody = body);
}
