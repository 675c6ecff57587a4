using System.Globalization;
using System.Numerics;

namespace Ostrel;

/// <summary>A Moon that comes nearer and goes away again, always as sharp as its size asks for, with what that costs in textures.</summary>
internal sealed class Approach : Component
{
    private const float SmallestPixels = 60, LargestPixels = 2000, SecondsPerVisit = 24;

    // Where the largest picture is looked at: the crater Tycho, as it stands on the disc of radius 1.
    private static readonly Vector2 _target = new(-0.14f, -0.69f);

    private (int? Lod, int Textures) _shown;

    public Camera Camera { get; set; } = null!;

    public TextMesh Text { get; set; } = null!;

    public LodResourceLoaderObject Loader { get; set; } = null!;

    /// <summary>Across the whole globe.</summary>
    public float DiameterPixels { get; private set; } = SmallestPixels;

    protected override void OnUpdate()
    {
        var near = (1 - MathF.Cos((float)(Clock.SinceScene / SecondsPerVisit * Math.Tau))) / 2;
        DiameterPixels = SmallestPixels * MathF.Pow(LargestPixels / SmallestPixels, near);
        var (width, height) = (Camera.PixelWidth, Camera.PixelHeight);
        (Camera.HalfHeight, Camera.Near, Camera.Far) = (height / 2f, -LargestPixels, LargestPixels);
        SceneObject.LocalScale = new Vector3(DiameterPixels / 2);
        SceneObject.LocalPosition = new Vector3(-_target * near * near * near * DiameterPixels / 2, 0);
        Text.SceneObject.LocalPosition = new Vector3((-width / 2) + 10, (-height / 2) + 30, -LargestPixels + 1);

        var now = (Loader.Lod, Texture.Living);
        if (now == _shown)
            return;
        _shown = now;
        Text.Text = string.Create(CultureInfo.InvariantCulture, $"Level {now.Lod}, living textures: {now.Living}");
    }
}
