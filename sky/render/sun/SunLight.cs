namespace Ostrel.Sky;

/// <summary>Tells the Sun's body in each frame how much of its light the Moon takes away. It copes with a Sun that is replaced.</summary>
[Order(-200)]
public sealed class SunLight : Component
{
    private SolarScript? _solar;

    protected override void OnUpdate()
    {
        _solar ??= SceneObject.FindAny<SolarScript>();
        if (_solar?.GetSolarSceneObject(0) is { SceneObject.Active: true, BodyObject: NxProBaseStarBody body }) body.SetEclipseGlowAlpha(1 - (SkyBehind.Atmosphere?.EclipseFactor ?? 1));
    }
}
