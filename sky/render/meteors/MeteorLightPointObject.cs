namespace Ostrel.Sky;

/// <summary>The shining head of a meteor, as large on the screen wherever it is.</summary>
public sealed class MeteorLightPointObject : Component
{
    private static readonly PropertyId ColorId = "_Color", ScaleId = "_Scale";

    private MeshRenderer? Renderer => field ??= SceneObject.Get<MeshRenderer>();

    /// <summary>Points.</summary>
    public float PixelSize { get; set; }

    public void UpdateColor(Color color) => Renderer?.Material?.Set(ColorId, color);

    protected override void OnLateUpdate() => Renderer?.Material?.Set(ScaleId, PixelSize * Utils.PixelScale(0) / SkyScreen.Height);
}
