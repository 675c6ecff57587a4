using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A body of the small solar system: always a point, for which no globe is loaded.</summary>
public sealed class SpaceSolarSceneObject : SolarSceneObject
{
    public override bool IsPoint => true;

    public override BaseBody? LoadSurface() => null;

    public override T? CreateBody<T>(string name) where T : class
    {
        var body = base.CreateBody<T>(name is "Point" or "CometPoint" ? "SpacePoint" : name);
        body?.SceneObject.SetLayer(SceneObject.Layer);
        return body;
    }
}
