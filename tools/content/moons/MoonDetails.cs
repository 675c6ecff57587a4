/*
 * Recolours single spots of ground, with methods that each take a spot and the light already
 * painted there and give back the new light. MoonGlobes makes one instance per moon with a seed of
 * its own, and calls the method chosen in its table after patches and grain but before the rays of
 * craters. The noises and lakes are set in the constructor and shared by the methods. Features are
 * mostly found by distance in degrees from a centre, or by where a noise passes through zero,
 * which gives thin winding lines.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>What single moons have on their ground: lava, cracks, cliffs, grooves.</summary>
internal sealed class MoonDetails
{
    private readonly Noise _curves, _fine, _warp;
    /// <summary>
    /// Radius is in degrees. Kind 0 has no ring, 1 a pale one, 2 a rusty one.
    /// </summary>
    private readonly (Spot Spot, float Radius, int Kind)[] _lava;

    public MoonDetails(int seed)
    {
        (_curves, _fine, _warp) = (new Noise(seed), new Noise(seed + 1000), new Noise(seed + 2000));
        var chance = new Random(seed);
        // The sine of the latitude is drawn evenly, so lakes are as dense near the poles as at the
        // equator, up to about 72°. Radii run from 0.6° to about 2.4°, mostly small: a draw of 0.5
        // gives 0.82°. All draws share one sequence, so changing their order moves every lake.
        _lava = [.. Enumerable.Range(0, 150)
            .Select(_ => (Spot.Of(MathF.Asin((chance.NextSingle() * 1.9f) - 0.95f) * 180 / MathF.PI, (chance.NextSingle() * 360) - 180),
            0.6f / MathF.Sqrt(1 - (chance.NextSingle() * 0.94f)), chance.Next(3)))];
    }

    /// <summary>Lakes of black lava, many in a ring of fresh sulphur, and the great red ring round the largest volcano.</summary>
    public Vector3 Io(Spot spot, Vector3 light)
    {
        var ragged = 0.35f * _fine.Fractal(spot.Direction * 22, 4, 0.7f);
        foreach (var (lake, radius, kind) in _lava)
        {
            // Cheap tests before the arc cosine. The dot product drops what is over 14° away,
            // beyond four radii of even the largest lake.
            if (MathF.Abs(lake.Latitude - spot.Latitude) > radius * 4 || Vector3.Dot(lake.Direction, spot.Direction) < 0.97f)
                continue;
            var d = (Distance(spot, lake) / radius) + ragged;
            if (kind > 0)
                light = Vector3.Lerp(light, kind == 1 ? Light.Of("#E8D58A") : Light.Of("#B5642C"), 0.6f * MathF.Exp(-MathEx.Square((d - 1.9f) / 0.8f)));
            // Painted after the ring, so that lava covers its inner edge.
            light = Vector3.Lerp(light, Light.Of("#1E1812"), 0.92f * (1 - MathEx.Smooth(0.8f, 1.15f, d)));
        }
        // The raggedness was in radii for lakes; here it is scaled to degrees.
        var fromPele = Distance(spot, Spot.Of(-18.7f, 104.7f)) + (6 * ragged);
        return Vector3.Lerp(light, Light.Of("#B04A20"), 0.6f * MathF.Exp(-MathEx.Square((fromPele - 13) / 4)));
    }

    /// <summary>A net of brown cracks that run for half a hemisphere.</summary>
    public Vector3 Europa(Spot spot, Vector3 light)
    {
        var bent = spot.Direction + (0.05f * Shift(spot.Direction * 3));
        var cracks = 0f;
        for (var i = 0; i < 5; i++)
        {
            // Each turn and scale cuts the same noise elsewhere, so five passes give five unlike
            // sets of cracks.
            var turned = Vector3.Transform(bent, Quaternion.CreateFromYawPitchRoll(i * 1.3f, i * 0.7f, i * 2.1f));
            var width = 0.012f + (0.006f * (i % 3));
            // The larger one counts, not the sum, so crossings are no darker. The second noise
            // breaks the lines up.
            cracks = Math.Max(cracks, (1 - MathEx.Smooth(width * 0.4f, width, MathF.Abs(_curves.At(turned * (2.2f + (i * 0.9f))))))
                * MathEx.Smooth(-0.3f, 0.2f, _warp.At(turned * 2.5f)));
        }
        // Mottles only ground that is already reddish: red over blue of 1.15 gives nothing, 1.775
        // the full share.
        var mottled = MathEx.Smooth(0.1f, 0.6f, _fine.Fractal(spot.Direction * 14, 5, 0.7f)) * Brown(light);
        return Vector3.Lerp(light, Light.Of("#7A5A3E"), Math.Min(0.75f, (0.6f * cracks) + (0.5f * mottled)));
    }

    /// <summary>Old dark land with sharp borders against bright bands of parallel grooves.</summary>
    public Vector3 Ganymede(Spot spot, Vector3 light)
    {
        light = RockGlobes.TwoTone(light, Light.Of("#4C4238"), Light.Of("#A39684"), 0.3f * _curves.Fractal(spot.Direction * 6, 5, 0.6f));
        var direction = _warp.At(spot.Direction * 2.5f) * 5;
        var grooves =
            MathF.Sin((((spot.Direction.X + spot.Direction.Z) * MathF.Cos(direction)) + ((spot.Direction.Y - spot.Direction.Z) * MathF.Sin(direction))) * 110);
        // Uses the light after both tones are laid, so dark land stays without grooves.
        return light * (1 + (0.09f * grooves * MathEx.Smooth(0.12f, 0.25f, Light.Brightness(light))));
    }

    /// <summary>Two old basins with rings like a pond's.</summary>
    public Vector3 Callisto(Spot spot, Vector3 light)
    {
        foreach (var (latitude, longitude, radius) in (ReadOnlySpan<(float, float, float)>)[(14.7f, -56, 32), (32.2f, -139.9f, 16)])
        {
            var d = Distance(spot, Spot.Of(latitude, longitude)) + (1.2f * _fine.Fractal(spot.Direction * 12, 3));
            // Rings fade to nothing at the radius, so the cut leaves no seam.
            if (d < radius)
                light *= 1 + ((0.16f * MathF.Sin(d * 2.2f) + 0.3f * MathF.Exp(-MathEx.Square(d / (radius * 0.25f))))
                    * (1 - MathEx.Smooth(radius * 0.5f, radius, d)));
        }
        return light;
    }

    /// <summary>Folded ice, and four cracks side by side at the south pole.</summary>
    public Vector3 Enceladus(Spot spot, Vector3 light)
    {
        var bent = spot.Direction + (0.04f * Shift(spot.Direction * 6));
        light *= 1 - (0.1f * _curves.Ridges(bent * 9, 3));
        // The cracks fade in only from -64°, so returning here leaves no edge.
        if (spot.Latitude > -62)
            return light;
        // Counted in spacings of 0.12: at 1.1 the nearest line is 0.1 spacings off, or 0.012.
        var across = ((bent.X * 0.8f) + (bent.Y * 0.6f)) / 0.12f;
        var crack = MathF.Abs(across - MathF.Round(across)) * 0.12f;
        var share = (MathF.Abs(across) < 2 ? 1 : 0) * (1 - MathEx.Smooth(0.006f, 0.02f, crack)) * MathEx.Smooth(-64, -72, spot.Latitude);
        return Vector3.Lerp(light, Light.Of("#7FA9B0"), 0.7f * share);
    }

    /// <summary>White ice cliffs on the side that looks back along the orbit.</summary>
    public Vector3 Cliffs(Spot spot, Vector3 light)
    {
        var side = MathEx.Smooth(0.1f, 0.8f, spot.Direction.Y);
        var bent = spot.Direction + (0.07f * Shift(spot.Direction * 4));
        var cliff = 1 - MathEx.Smooth(0.012f, 0.06f, MathF.Abs(_curves.At(bent * 3.2f)));
        return light * (1 + (0.6f * side * cliff));
    }

    /// <summary>Soot on the side that leads, ice on the other, with a ragged border.</summary>
    public Vector3 Iapetus(Spot spot, Vector3 light) =>
        RockGlobes.TwoTone(light, Light.Of("#2B2119"), Light.Of("#C9C3B8"), 0.35f * _fine.Fractal(spot.Direction * 10, 6, 0.7f));

    /// <summary>Three fields of parallel ridges with corners.</summary>
    public Vector3 Miranda(Spot spot, Vector3 light)
    {
        foreach (var (latitude, longitude, radius) in (ReadOnlySpan<(float, float, float)>)[(-29.1f, 73.7f, 27), (-66.9f, -34.3f, 22), (-24.8f, -102.9f, 26)])
        {
            var middle = Spot.Of(latitude, longitude).Direction;
            // Would be no direction for a centre exactly at a pole.
            var east = Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, middle));
            var (x, y) = (Vector3.Dot(spot.Direction, east), Vector3.Dot(spot.Direction, Vector3.Cross(middle, east)));
            // The larger of both offsets makes squares instead of circles, hence the corners.
            var d = (Math.Max(MathF.Abs(x), MathF.Abs(y)) * 180 / MathF.PI) + (1.5f * _fine.Fractal(spot.Direction * 9, 3));
            // The offsets are alike on the opposite side of the globe; without the dot product
            // each field would appear there too.
            if (d < radius && Vector3.Dot(middle, spot.Direction) > 0)
                light *= 1 + (0.28f * MathF.Sin(d * 1.7f) * (1 - MathEx.Smooth(radius * 0.85f, radius, d)));
        }
        return light;
    }

    /// <summary>Broad valleys with bright walls.</summary>
    public Vector3 Valleys(Spot spot, Vector3 light)
    {
        var at = MathF.Abs(_curves.At((spot.Direction + (0.05f * Shift(spot.Direction * 5))) * 2.3f));
        // The floor's shade ends at 0.06, just before the walls are brightest at 0.065.
        return light * (1 - (0.2f * (1 - MathEx.Smooth(0.03f, 0.06f, at))) + (0.3f * MathF.Exp(-MathEx.Square((at - 0.065f) / 0.012f))));
    }

    /// <summary>Dimpled like a melon in the north, streaked by the wind on the southern ice.</summary>
    public Vector3 Triton(Spot spot, Vector3 light)
    {
        var south = MathEx.Smooth(2, -12, spot.Latitude + (14 * _curves.Fractal(spot.Direction * 4, 4)));
        var dimples = _fine.Ridges(spot.Direction * 20, 2) - 0.4f;
        // Finer along the axis than across it, which draws the streaks out from east to west.
        var streaks = MathEx.Smooth(0.35f, 0.9f, _warp.Fractal(spot.Direction * new Vector3(14, 14, 40), 3));
        light *= Vector3.Lerp(new(0.72f, 0.74f, 0.75f), new(1.08f, 1.03f, 1), south);
        return light * (1 + ((1 - south) * 0.3f * dimples) - (south * 0.3f * streaks));
    }

    /// <summary>
    /// A reddish cap round the north pole, whose border the noise shifts in latitude.
    /// </summary>
    public Vector3 Charon(Spot spot, Vector3 light) =>
        Vector3.Lerp(light, Light.Of("#6F5548") * 1.2f, 0.8f * MathEx.Smooth(62, 76, spot.Latitude + (8 * _curves.Fractal(spot.Direction * 7, 5))));

    /// <summary>
    /// In degrees along the globe. Rounding can push the product past 1, where the arc cosine is
    /// not a number.
    /// </summary>
    private static float Distance(Spot a, Spot b) => MathF.Acos(Math.Clamp(Vector3.Dot(a.Direction, b.Direction), -1, 1)) * 180 / MathF.PI;

    /// <summary>How much red a colour has before blue.</summary>
    private static float Brown(Vector3 light) => Math.Clamp(((light.X / Math.Max(light.Z, 0.01f)) - 1.15f) * 1.6f, 0, 1);

    /// <summary>
    /// Three distant samples of one noise, so that the parts differ; equal ones would push only
    /// along one diagonal.
    /// </summary>
    private Vector3 Shift(Vector3 p) => new(_warp.At(p), _warp.At(p + new Vector3(19)), _warp.At(p - new Vector3(23)));
}
