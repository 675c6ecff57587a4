/*
 * Computes the Sun's textures in code, three of them pixel by pixel and the corona's mask from a
 * gradient, each behind a resource path under which SunTemplates loads it. The patterns come from
 * Chance, a hash of whole numbers without any state, so the pictures are the same in each run.
 * Smooth blends its values into soft noise, and Nearest scatters points with it for the cells of
 * the grain. Both wrap their lattice, which lets the grain repeat and the streamers close round
 * the Sun without a seam. The eclipse picture is measured in radii up to SunTemplates.GlowReach,
 * as is the mesh that carries it.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Pictures of the Sun's light that are computed when they are first wanted.</summary>
internal static class SunPictures
{
    /// <summary>Red: bright cells with dark lanes between them. Green: smooth chance. Both repeat.</summary>
    [Resource("Textures/Sun/Grain")]
    private static Texture Grain()
    {
        // A cell is 256 / 16 = 16 pixels wide. The count must be whole, or the cells wouldn't meet
        // at the borders of the picture.
        const int Side = 256, Cells = 16;
        var texture = new Texture(Side, Side, PixelFormat.Rgba8, mips: true) { Name = "sun grain", Filter = Filter.Trilinear, Wrap = Wrap.Repeat };
        var pixels = texture.Pixels();
        for (var i = 0; i < Side * Side; i++)
        {
            var (x, y) = ((i % Side) / (float)Side, (i / Side) / (float)Side);
            var (nearest, next) = Nearest(x * Cells, y * Cells, Cells);
            // On the border of two cells both points are equally near, which gives 0 and so the
            // dark lane. A lead of 1 / 2.2, about 0.45 of a cell, is already full brightness.
            var cell = Math.Clamp((next - nearest) * 2.2f, 0, 1);
            pixels[i * 4] = (byte)(255 * cell * (0.65f + (0.35f * (1 - nearest))));
            pixels[(i * 4) + 1] = (byte)(255 * Math.Clamp((Smooth(x, y, 6) * 0.6f) + (Smooth(x, y, 17) * 0.4f), 0, 1));
            pixels[(i * 4) + 3] = 255;
        }
        texture.Upload();
        return texture;
    }

    /// <summary>The corona by its height over the limb.</summary>
    [Resource("Textures/Sun/CoronaMask")]
    private static Texture CoronaMask() => new ColorGradient((0, new(1, 1, 1)), (0.08f, new(0.72f, 0.72f, 0.72f)),
        (0.3f, new(0.3f, 0.3f, 0.3f)), (0.7f, new(0.06f, 0.06f, 0.06f)), (1, new(0, 0, 0))).ToTexture("corona mask");

    /// <summary>What is seen round the black Moon: pearly light with long streamers at the Sun's equator and short plumes at its poles.</summary>
    [Resource("Textures/Sun/EclipseGlow")]
    private static Texture EclipseGlow()
    {
        // What depends on the direction alone, so finely that neighbours differ by less than a shade.
        const int Side = 512, Directions = 8192;
        // One entry more than there are directions: Atan2 can return exactly half a turn, which
        // leads to index 8192.
        var streamers = new (float Rays, float Slope)[Directions + 1];
        for (var i = 0; i <= Directions; i++)
        {
            var angle = i / (float)Directions;
            // 1 at the equator, 0 at the poles. The lookup below starts half a turn away, which
            // changes nothing here because of the absolute value.
            var side = MathF.Abs(MathF.Cos(angle * MathF.Tau));
            var rays = (0.55f * Smooth(angle, 0.3f, 11)) + (0.3f * Smooth(angle, 0.7f, 37)) + (0.15f * Smooth(angle, 0.1f, 90));
            // The power by which the light falls off. At the poles it is 3.4, so plumes end soon;
            // at the equator with rays of 1 it is 3.4 - 2.72 = 0.68, so a streamer reaches far.
            streamers[i] = (rays, 3.4f - (1.7f * side * rays * 1.6f));
        }

        var texture = new Texture(Side, Side, PixelFormat.Rgba8) { Name = "eclipse glow", Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < Side * Side; i++)
        {
            var place = (new Vector2((i % Side) + 0.5f, (i / Side) + 0.5f) / Side * 2) - Vector2.One;
            // From here on in radii of the Sun: the middle of each side of the picture lies at
            // GlowReach.
            var r = place.Length() * SunTemplates.GlowReach;
            var (rays, slope) = streamers[(int)(((MathF.Atan2(place.Y, place.X) / MathF.Tau) + 0.5f) * Directions)];
            // The light sets in between 0.94 and 0.98 radii. Max keeps the power finite in the
            // middle, where r goes to 0. The last factor falls from 1 at a third of GlowReach to 0
            // at GlowReach, so that neither the sides nor the corners of the square show.
            var light = Math.Clamp((r - 0.94f) * 25, 0, 1) * MathF.Pow(Math.Max(r, 0.9f), -slope)
                * (0.55f + (0.75f * rays)) * Math.Clamp((SunTemplates.GlowReach - r) / SunTemplates.GlowReach * 1.5f, 0, 1);
            var level = Math.Clamp(light, 0, 1) * 255;
            (pixels[i * 4], pixels[(i * 4) + 1], pixels[(i * 4) + 2], pixels[(i * 4) + 3]) = ((byte)(level * 0.95f), (byte)(level * 0.97f), (byte)level, 255);
        }
        texture.Upload();
        return texture;
    }

    /// <summary>What the shader "sun-glare" draws, for whom the steps of a picture are fine enough.</summary>
    [Resource("Textures/Sun/Glare")]
    private static Texture Glare()
    {
        const int Side = 256;
        var texture = new Texture(Side, Side, PixelFormat.Rgba8) { Name = "glare", Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < Side * Side; i++)
        {
            var r = Math.Min(1, Vector2.Distance(new((i % Side) + 0.5f, (i / Side) + 0.5f), new(Side / 2f)) * 2 / Side);
            // The squared factor brings the light to 0 at the rim without an edge; r is held at 1
            // in the corners.
            var light = 255 * ((0.8f * MathF.Exp(-r * 24)) + (0.2f * MathF.Exp(-r * 5))) * (1 - r) * (1 - r);
            // Up to one shade of chance before the fraction is cut off breaks up the rings that
            // whole steps would show in so soft a slope. All four channels get the same value.
            pixels.Slice(i * 4, 4).Fill((byte)Math.Min(light + Chance(i % Side, i / Side, 5), 255));
        }
        texture.Upload();
        return texture;
    }

    /// <summary>
    /// Distances, in cells, to the nearest and the second nearest of points that lie one in each
    /// cell. The coordinates mustn't be negative, as the cast to int cuts towards zero.
    /// </summary>
    public static (float Nearest, float Next) Nearest(float x, float y, int cells)
    {
        var (column, row) = ((int)x, (int)y);
        // More than any distance within the three by three cells searched, which stays below 3.
        float nearest = 9, next = 9;
        for (var j = row - 1; j <= row + 1; j++)
        {
            for (var i = column - 1; i <= column + 1; i++)
            {
                // Chance is asked for the wrapped cell, but the point is placed in the unwrapped
                // one: column -1 of 16 has the point of column 15, yet lies to the left of column
                // 0.
                var (a, b) = ((i + cells) % cells, (j + cells) % cells);
                var distance = Vector2.Distance(new(x, y), new(i + Chance(a, b, 1), j + Chance(a, b, 2)));
                if (distance < nearest)
                    (nearest, next) = (distance, nearest);
                else if (distance < next)
                    next = distance;
            }
        }
        return (nearest, next);
    }

    /// <summary>0 to 1, the same after one turn in both directions.</summary>
    public static float Smooth(float x, float y, int cells)
    {
        var (u, v) = (x * cells, y * cells);
        var (i, j) = ((int)u, (int)v);
        var (s, t) = (Ease(u - i), Ease(v - j));
        return float.Lerp(float.Lerp(At(i, j), At(i + 1, j), s), float.Lerp(At(i, j + 1), At(i + 1, j + 1), s), t);

        // Its slope is 0 at both ends, so no creases show along the lattice.
        static float Ease(float t) => t * t * (3 - (2 * t));
        // The corner at cells is the one at 0, which closes the turn. The count also serves as
        // seed, so layers of different fineness don't share their values.
        float At(int a, int b) => Chance(a % cells, b % cells, cells);
    }

    /// <summary>
    /// 0 to 1, both included, from the lowest 16 bits of the hash. The products are meant to
    /// overflow and wrap.
    /// </summary>
    private static float Chance(int x, int y, int seed)
    {
        var hash = unchecked(((uint)x * 374761393u) + ((uint)y * 668265263u) + ((uint)seed * 2246822519u));
        hash = unchecked((hash ^ (hash >> 13)) * 1274126177u);
        return ((hash ^ (hash >> 16)) & 0xffff) / 65535f;
    }
}
