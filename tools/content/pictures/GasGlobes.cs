/*
 * Gives the gas planets and Venus each a function from a place on the globe to an amount of light,
 * which GlobePicture.Paint calls for every pixel. Except for Uranus, a Flow is first built from a
 * field of heights and a jet by latitude. The function then asks Flow.Origin where the air came
 * from and reads the noise there, so the pattern comes out whirled. Paint calls it from many
 * threads at once, so it may only read what it captures.
 */
using System.Numerics;
using static Ostrel.MathEx;

namespace Ostrel.Content;

/// <summary>Paints the planets of which one sees clouds only.</summary>
internal static class GasGlobes
{
    public static void Jupiter(GlobePicture picture, Belts belts)
    {
        const float SpotLatitude = -22, SpotLongitude = -49;
        var (coarse, fine, streaks) = (new Noise(11), new Noise(12), new Noise(13));

        // Chains of white ovals, each with a whirl of its own.
        var ovals = Enumerable.Range(0, 9).Select(i => (Latitude: -33.5f, Longitude: (i * 39.3f) + (MathF.Sin(i * 5) * 9), Size: 4f + (i % 3)))
            .Concat(Enumerable.Range(0, 14).Select(i => (Latitude: -40.5f, Longitude: (i * 25.1f) + (MathF.Sin(i * 3) * 8), Size: 2.6f + (i % 4 * 0.5f))))
            .Concat(Enumerable.Range(0, 11).Select(i => (Latitude: 41f, Longitude: (i * 32.4f) + (MathF.Sin(i * 7) * 11), Size: 2.4f + (i % 3 * 0.6f))))
            .ToArray();
        // Flow takes the slope of this height: the wind blows east on the north side of a hill and
        // west on its south side, and the other way round a hollow. The jet is added and turns
        // about every 6.5 degrees of latitude.
        var flow = new Flow(
            spot =>
            {
                // The belts are restless, the zones between them calm; the polar regions are full of small whirls.
                var restless = 0.35f + (1.5f * InBelts(spot.Latitude)) + (0.8f * Smooth(32, 50, MathF.Abs(spot.Latitude)));

                // Behind the great spot the air is stirred up most.
                restless += 1.1f * MathF.Exp(-Square((spot.Latitude + 15) / 4)) * MathF.Exp(-Square((spot.East(SpotLongitude) + 26) / 18));
                var height = restless * 0.1f * (coarse.At(spot.Direction * new Vector3(9, 9, 19))
                    + (0.4f * fine.At(spot.Direction * new Vector3(22, 22, 40))) + (0.12f * fine.At(spot.Direction * new Vector3(50, 50, 80))));
                height += 1.15f * MathF.Exp(-1.6f * Square(spot.In(SpotLatitude, SpotLongitude, 17, 11)));
                // The sign makes hills of the southern ovals and hollows of the northern ones, so
                // the two kinds turn opposite ways.
                foreach (var oval in ovals)
                    height += MathF.Sign(-oval.Latitude) * 0.17f
                        * MathF.Exp(-1.5f * Square(spot.In(oval.Latitude, oval.Longitude, oval.Size * 1.3f, oval.Size)));
                return height;
            },
            latitude => 0.11f * MathF.Sin(latitude * MathF.Tau / 13) * MathF.Exp(-Square(latitude / 55)));

        var (red, pale, white) = (Light.Of("#C4765A"), Light.Of("#EBD3BC"), Light.Of("#F4EFE6"));
        picture.Paint(spot =>
        {
            // Belts and noise are read 36 steps of wind upstream. The ovals and the great spot
            // below are placed by the spot itself, or their own whirls would smear them.
            var origin = flow.Origin(spot, 36);
            var light = belts.At(origin.Latitude);
            var streak = streaks.Fractal(origin.Direction * new Vector3(9, 9, 70), 5, 0.62f);
            var wisps = fine.Fractal(origin.Direction * new Vector3(12, 12, 105), 4, 0.55f);
            var belt = InBelts(origin.Latitude);
            light *= 1 + ((0.12f + (0.08f * belt)) * streak) + ((0.08f + (0.2f * belt)) * wisps);
            light.Z *= 1 - (0.08f * streak) + (0.3f * belt * wisps);

            // Dark plumes hang from the north belt into the equatorial zone.
            var plume = MathF.Exp(-Square((origin.Latitude - 7) / 2.2f)) * Smooth(0.15f, 0.7f, coarse.At(origin.Direction * new Vector3(7, 7, 3)));
            // Red loses the most and blue the least: a full plume leaves 0.685 of the red but
            // 0.846 of the blue, so it looks bluish.
            light = Vector3.Lerp(light, light * new Vector3(0.55f, 0.62f, 0.78f), plume * 0.7f);

            foreach (var oval in ovals)
            {
                var d = spot.In(oval.Latitude, oval.Longitude, oval.Size * 1.25f, oval.Size * 0.85f);
                // At 1.6 the white has long ended and the dark rim takes only 0.2 percent of the
                // light, so the cut isn't seen.
                if (d < 1.6f)
                    light = Vector3.Lerp(light * (1 - (0.12f * MathF.Exp(-Square((d - 1.2f) / 0.2f)))), white * 0.8f, 0.75f * (1 - Smooth(0.55f, 1.05f, d)));
            }

            // The Great Red Spot in its pale hollow, with a spiral of clouds inside.
            var inside = spot.In(SpotLatitude, SpotLongitude, 15.5f, 9.5f) + (0.05f * wisps);
            // Both blends below have faded out by 1.45, so stopping at 1.7 leaves no edge.
            if (inside < 1.7f)
            {
                light = Vector3.Lerp(light, pale, 0.75f * (1 - Smooth(1.05f, 1.45f, inside)));
                // The factor 1.6 is about 15.5 / 9.5 and evens out the oval before its angle is
                // taken. The angle jumps by a full turn on one side, but the sine below doubles
                // it, so the two arms close without a seam. The 7 winds them up with distance.
                var turn = MathF.Atan2((spot.Latitude - SpotLatitude) * 1.6f, spot.East(SpotLongitude)) + (inside * 7);
                var spiral = 1 + (0.1f * MathF.Sin((turn * 2) + (wisps * 2))) + (0.08f * streak) - (0.15f * MathF.Exp(-Square((inside - 0.85f) / 0.1f)));
                light = Vector3.Lerp(light, red * spiral, 1 - Smooth(0.82f, 1.05f, inside));
            }

            return light;
        });
    }

    /// <summary>The two broad brown belts of Jupiter.</summary>
    private static float InBelts(float latitude) => MathF.Exp(-Square(Square((latitude - 12) / 5.5f))) + MathF.Exp(-Square(Square((latitude + 13.5f) / 6)));

    public static void Saturn(GlobePicture picture, Belts belts)
    {
        var (coarse, streaks) = (new Noise(21), new Noise(22));
        var flow = new Flow(spot => 0.035f * coarse.At(spot.Direction * new Vector3(11, 11, 30)), latitude => 0.1f * MathF.Sin(latitude * MathF.Tau / 11));
        picture.Paint(spot =>
        {
            var origin = flow.Origin(spot, 24);
            var light = belts.At(origin.Latitude) * (1 + (0.035f * streaks.Fractal(origin.Direction * new Vector3(3, 3, 130), 4, 0.7f))
                + (0.012f * coarse.Fractal(origin.Direction * new Vector3(12, 12, 60), 3)));

            // The jet round the north pole has six sides.
            var side = MathF.IEEERemainder(spot.Longitude, 60) * MathF.PI / 180;
            // The remainder is the angle from the middle of a side, -30 to 30 degrees. Times its
            // cosine, the distance from the pole is the same all along a straight side. The result
            // is 1 on the edge: 12 degrees from the pole at a corner, 10.4 at the middle of a
            // side.
            var hexagon = (90 - spot.Latitude) * MathF.Cos(side) / (12 * MathF.Cos(MathF.PI / 6));
            light *= 1 - (0.2f * MathF.Exp(-Square((hexagon - 1) / 0.06f))) - (0.12f * (1 - Smooth(0.85f, 1, hexagon)))
                - (0.35f * MathF.Exp(-Square((90 - spot.Latitude) / 1.8f)));
            return light;
        });
    }

    public static void Uranus(GlobePicture picture, Belts belts)
    {
        var haze = new Noise(31);
        picture.Paint(spot => belts.At(spot.Latitude) * (1 + (0.012f * haze.Fractal(spot.Direction * new Vector3(2, 2, 14), 3))));
    }

    public static void Neptune(GlobePicture picture, Belts belts)
    {
        const float OvalLatitude = -17, OvalLongitude = 14;
        var (coarse, streaks) = (new Noise(41), new Noise(42));
        var flow = new Flow(
            spot =>
                (0.06f * coarse.At(spot.Direction * new Vector3(7, 7, 16))) + (0.7f * MathF.Exp(-1.6f * Square(spot.In(OvalLatitude, OvalLongitude, 20, 10)))),
            latitude => 0.16f * MathF.Sin(latitude * MathF.Tau / 25));
        var (dark, white) = (Light.Of("#6F9DBB"), Light.Of("#EDF4FF"));
        picture.Paint(spot =>
        {
            var origin = flow.Origin(spot, 30);
            var streak = streaks.Fractal(origin.Direction * new Vector3(5, 5, 60), 5, 0.6f);
            var light = belts.At(origin.Latitude) * (1 + (0.08f * streak));
            // Placed by the spot itself, so the oval keeps its form while the streaks fray its
            // edge a little.
            light = Vector3.Lerp(light, dark, 0.6f * (1 - Smooth(0.6f, 1.1f, spot.In(OvalLatitude, OvalLongitude, 15, 7.5f) + (0.08f * streak))));

            // Bright ice clouds: below the dark oval, and in thin rows round the south and north.
            var companion = MathF.Exp(-Square((spot.Latitude - OvalLatitude + 4.6f + (0.02f * Square(spot.East(OvalLongitude)))) / 1.1f))
                * MathF.Exp(-Square(spot.East(OvalLongitude) / 8));
            var rows = MathF.Exp(-Square((spot.Latitude + 42) / 5)) + (0.8f * MathF.Exp(-Square((spot.Latitude + 29) / 3.5f)))
                + (0.7f * MathF.Exp(-Square((spot.Latitude - 28) / 4)));
            // The threshold lets only the crests of the noise through, which breaks the rows up
            // into separate clouds.
            var clouds = rows * Smooth(0.45f, 1,
                streaks.Fractal(origin.Direction * new Vector3(2.5f, 2.5f, 42), 5, 0.42f) + (0.5f * coarse.At(spot.Direction * 2.5f)));
            // Vector3.Lerp doesn't limit its weight, so without the cap companion and clouds
            // together could overshoot white.
            return Vector3.Lerp(light, white, Math.Min(0.85f, (companion * (0.75f + (0.5f * streak))) + (clouds * 0.42f)));
        });
    }

    public static void Venus(GlobePicture picture, CellColours cells)
    {
        var (coarse, streaks) = (new Noise(51), new Noise(52));

        // The clouds are carried west fastest at the equator, which bends every streak into a lying V.
        var flow = new Flow(
            spot => 0.5f * coarse.Fractal(spot.Direction * new Vector3(2.4f, 2.4f, 3.4f), 3),
            latitude => -0.75f * MathF.Cos(latitude * MathF.PI / 180));
        // The measured colours are read at the place itself; the wind moves only the streaks,
        // which change brightness and not hue.
        picture.Paint(spot =>
        {
            var origin = flow.Origin(spot, 50);
            var streak = streaks.Fractal(origin.Direction * new Vector3(3.2f, 3.2f, 7), 7, 0.58f);
            return cells.At(spot) * (1 + (0.2f * streak));
        });
    }
}
