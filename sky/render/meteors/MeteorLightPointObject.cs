namespace Ostrel.Sky;

/// <summary>The shining head of a meteor, as large on the screen wherever it is.</summary>
public sealed class MeteorLightPointObject : Component
{
    private static readonly PropertyId _colorId = "_Color", _scaleId = "_Scale";

    private MeshRenderer? Renderer => field ??= SceneObject.Get<MeshRenderer>();

    /// <summary>Points.</summary>
    public float PointSize { get; set; }

    public void UpdateColor(Color color) => Renderer?.Material?.Set(_colorId, color);

    protected override void OnLateUpdate() => Renderer?.Material?.Set(_scaleId, PointSize * Utils.PixelScale(0) / SkyScreen.Height);
}
