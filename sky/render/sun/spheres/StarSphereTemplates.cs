/*
 * Registers the templates of the Sun and of distant stars, which share one shader, and draws the
 * grain that slides over them. The grain comes as two kinds of picture in three levels, under the
 * names that StarDetail asks for. Cells and Clouds only say how bright a point is; Draw runs them
 * over the pixels.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Stars as balls with sliding grain, and the pictures of that grain.</summary>
internal static class StarSphereTemplates
{
    private const string SphereShader = "SunSurface2";
    private const int CoarsestSide = 128;

    [Resource("Templates/Solar/Surface/SunSurface")]
    private static void Sun(SceneObject root) =>
        GlobeTemplates.Ground<SunSurface>(root, SphereShader).Crown = SunTemplates.Glow(root, "EclipseGlow", "Meshes/EclipseGlow");

    [Resource("Templates/Stars/Star")]
    private static void Star(SceneObject root)
    {
        var renderer = root.Add<MeshRenderer>();
        // One shader for all levels: StarSurface.ShaderFor goes down from an empty entry to the
        // first.
        root.Add<StarSurface>(star =>
            (star.MeshRenderer, star.Shaders, star.MeshPrefix, star.TextureName) = (renderer, [SphereShader, "", "", ""], "Planets/Default", "Planets/Star"));
    }

    [Resource("Stars/Detail/StarDetailL00")] private static Texture Left0() => Cells(0);
    [Resource("Stars/Detail/StarDetailL01")] private static Texture Left1() => Cells(1);
    [Resource("Stars/Detail/StarDetailL02")] private static Texture Left2() => Cells(2);
    [Resource("Stars/Detail/StarDetailR00")] private static Texture Right0() => Clouds(0);
    [Resource("Stars/Detail/StarDetailR01")] private static Texture Right1() => Clouds(1);
    [Resource("Stars/Detail/StarDetailR02")] private static Texture Right2() => Clouds(2);

    /// <summary>Bright cells with dark lanes.</summary>
    private static Texture Cells(int level) => Draw("star cells", level, (x, y) =>
    {
        const int Across = 24;
        var (nearest, next) = SunPictures.Nearest(x * Across, y * Across, Across);
        // On the border between two cells both distances are equal, which gives a black lane; from
        // a difference of 0.5 on, the cell is fully bright.
        return Math.Clamp((next - nearest) * 2, 0, 1);
    });

    /// <summary>Wide bright and dark regions.</summary>
    private static Texture Clouds(int level) => Draw("star clouds", level, (x, y) =>
        (0.5f * SunPictures.Smooth(x, y, 7)) + (0.3f * SunPictures.Smooth(x, y, 16)) + (0.2f * SunPictures.Smooth(x, y, 37)));

    private static Texture Draw(string name, int level, Func<float, float, float> light)
    {
        // 128, 256 and 512 pixels for levels 0, 1 and 2. A level more also needs its resources
        // here and a higher FinestLevel in StarDetail.
        var side = CoarsestSide << level;
        var texture = new Texture(side, side, PixelFormat.Rgba8, mips: true) { Name = name, Filter = Filter.Trilinear, Wrap = Wrap.Repeat };
        var pixels = texture.Pixels();
        for (var i = 0; i < side * side; i++)
        {
            // Light has to stay within 0 to 1, as the cast to a byte doesn't clamp. At side 128,
            // pixel 130 is column 2 of row 1, so x is 2/128 and y is 1/128.
            pixels.Slice(i * 4, 3).Fill((byte)(255 * light(i % side / (float)side, i / side / (float)side)));
            pixels[(i * 4) + 3] = 255;
        }
        texture.Upload();
        return texture;
    }
}
