using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The spots in the lens: soft discs, rings and the six-sided images of the diaphragm.</summary>
internal static class FlareTemplate
{
    private const int Tile = 128;

    private static readonly Vector4 Soft = new(0, 0, 0.5f, 0.5f), Ring = new(0.5f, 0, 1, 0.5f), Six = new(0, 0.5f, 0.5f, 1), Halo = new(0.5f, 0.5f, 1, 1);

    // Size, place and colour of each spot, as a lens of six elements throws them.
    private static readonly FlareItem[] Items =
    [
        new(Halo, 0, 1.9f, new(1, 0.86f, 0.66f, 0.5f)), new(Soft, 0.42f, 0.28f, new(1, 0.75f, 0.45f, 0.6f)), new(Six, 0.66f, 0.4f, new(0.55f, 0.8f, 1, 0.35f)),
        new(Six, 1.18f, 0.24f, new(0.6f, 1, 0.7f, 0.45f)), new(Soft, 1.36f, 0.16f, new(1, 0.9f, 0.6f, 0.7f)), new(Six, 1.6f, 0.75f, new(0.7f, 0.75f, 1, 0.22f)),
        new(Ring, 2.05f, 1.2f, new(0.9f, 0.7f, 1, 0.2f)),
    ];

    [Resource("Templates/Solar/Flares")]
    private static void Flares(SceneObject root)
    {
        root.Add<MeshRenderer>();
        root.Add<NxProFlares>(flares => (flares.items, flares.Atlas) = (Items, Resources.Load<Texture>("Textures/Sun/Flares")));
    }

    [Resource("Textures/Sun/Flares")]
    private static Texture Atlas()
    {
        var texture = new Texture(2 * Tile, 2 * Tile, PixelFormat.Rgba8) { Name = "flares", Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < 4 * Tile * Tile; i++)
        {
            var (x, y) = (i % (2 * Tile), i / (2 * Tile));
            var place = (new Vector2((x % Tile) + 0.5f, (y % Tile) + 0.5f) / Tile * 2) - Vector2.One;
            pixels.Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp(Light((x / Tile) + (y / Tile * 2), place), 0, 1)));
        }
        texture.Upload();
        return texture;
    }

    private static float Light(int tile, Vector2 place)
    {
        var r = place.Length();
        var (x, y) = (Math.Abs(place.X), Math.Abs(place.Y));
        var six = Math.Max(y, (y * 0.5f) + (x * 0.866f)) / 0.85f;
        return tile switch
        {
            0 => MathF.Pow(Math.Max(0, 1 - r), 1.5f),
            1 => MathF.Exp(-MathF.Pow((r - 0.85f) * 14, 2)),
            2 => Math.Clamp((1 - six) * 18, 0, 1) * (0.45f + (0.55f * six * six)),
            _ => MathF.Pow(Math.Max(0, 1 - r), 3),
        };
    }
}
