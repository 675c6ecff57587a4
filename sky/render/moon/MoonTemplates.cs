using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the Moon is made of.</summary>
internal static class MoonTemplates
{
    private const int TableWidth = 256;

    /// <summary>Compiled early: a shader that is first wanted with the Moon in view would hold up the picture.</summary>
    internal static readonly string[] Shaders =
        ["moon", "moon+TILE", "moon+IN_LINE", "moon+TILE+IN_LINE", "moon-aureole", "moon-aureole+HIGH_QUALITY_MOON_HALO"];

    [Resource("Templates/Solar/Moon")]
    private static void Moon(SceneObject root) => root.Add<SolarBody>(body => body.SurfaceNames = ["Moon", "MoonHalo", "HD"]);

    [Resource("Templates/Solar/Surface/MoonSurface")]
    private static void Ground(SceneObject root)
    {
        // The plains stand out against bright highlands that don't burn out.
        var surface = GlobeTemplates.Ground<MoonSurface>(root, "moon");
        (surface.BaseBrightness, surface.BaseContrast) = (1.22f, 1.25f);
    }

    /// <summary>
    /// The light that reaches the Moon, from the middle of the Earth's shadow to its edge.
    /// The air of the Earth bends red light into the full shadow.
    /// </summary>
    [Resource("Textures/Planets/Sprites/Earth-shadow")]
    private static Texture EarthShadowPicture() => Table("earth shadow", new ColorGradient(
        (0, new(0.5f, 0.19f, 0.1f)), (0.35f, new(0.58f, 0.25f, 0.13f)), (0.55f, new(0.64f, 0.32f, 0.18f)), (0.59f, new(0.62f, 0.36f, 0.25f)),
        (0.61f, new(0.62f, 0.54f, 0.48f)), (0.7f, new(0.74f, 0.73f, 0.71f)), (0.85f, new(0.94f, 0.94f, 0.93f)), (1, new(1, 1, 1))));

    /// <summary>The light of the ground by the height of the Sun, which stands on the horizon in the middle.</summary>
    [Resource("Textures/Gradient")]
    private static Texture Gradient() =>
        Table("gradient", new ColorGradient((0.5f, new(0, 0, 0)), (0.52f, new(0.4f, 0.4f, 0.4f)),
            (0.56f, new(0.78f, 0.78f, 0.78f)), (0.64f, new(0.95f, 0.95f, 0.95f)), (0.8f, new(1, 1, 1))));

    private static Texture Table(string name, ColorGradient colors)
    {
        var texture = new Texture(TableWidth, 1, PixelFormat.Rgba8) { Name = name, Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var x = 0; x < TableWidth; x++)
        {
            var color = colors.Evaluate((x + 0.5f) / TableWidth);
            (pixels[x * 4], pixels[(x * 4) + 1], pixels[(x * 4) + 2], pixels[(x * 4) + 3]) =
                ((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), 255);
        }
        texture.Upload();
        return texture;
    }
}
