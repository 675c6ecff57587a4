using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The spots in the lens: images of its six-sided diaphragm.</summary>
/// <remarks>They are larger than anything that shines in the sky, so that nobody looks for their names.</remarks>
internal static class FlareTemplate
{
    private const int Side = 128;

    private static readonly Vector4 _six = new(0, 0, 1, 1);

    // Size, place and colour of each spot, as a lens of six elements throws them.
    private static readonly FlareItem[] _items =
    [
        new(_six, 0.62f, 0.55f, new(1, 0.75f, 0.45f, 0.3f)), new(_six, 0.8f, 0.95f, new(0.55f, 0.8f, 1, 0.2f)), new(_six, 1.25f, 0.7f, new(0.6f, 1, 0.7f, 0.22f)),
        new(_six, 1.5f, 1.3f, new(0.7f, 0.75f, 1, 0.15f)), new(_six, 1.95f, 1.9f, new(0.9f, 0.7f, 1, 0.12f)),
    ];

    [Resource("Templates/Solar/Flares")]
    private static void Flares(SceneObject root)
    {
        root.Add<MeshRenderer>();
        root.Add<NxProFlares>(flares => (flares.Items, flares.Atlas) = (_items, Resources.Load<Texture>("Textures/Sun/Flares")));
    }

    [Resource("Textures/Sun/Flares")]
    private static Texture Atlas()
    {
        var texture = new Texture(Side, Side, PixelFormat.Rgba8) { Name = "flares", Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < Side * Side; i++)
        {
            var (x, y) = (Math.Abs(((i % Side) + 0.5f) / Side * 2 - 1), Math.Abs(((i / Side) + 0.5f) / Side * 2 - 1));
            var six = Math.Max(y, (y * 0.5f) + (x * 0.866f)) / 0.85f;
            pixels.Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp((1 - six) * 12, 0, 1) * (0.45f + (0.55f * six * six))));
        }
        texture.Upload();
        return texture;
    }
}
