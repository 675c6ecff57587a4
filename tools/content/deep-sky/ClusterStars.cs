using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>The faint stars of an open cluster that no catalogue here has: as many as its light tells, in places of chance.</summary>
/// <param name="Brightest">Magnitude of the first of them.</param>
/// <param name="First">How many there are of about that magnitude.</param>
/// <param name="Richness">0 for a few scattered stars, 1 for a crowd.</param>
internal sealed record ClusterStars(double Brightest, double First, float Richness)
{
    /// <summary>From afar those brighter than this magnitude are stars of the sky, and the others the cluster's picture.</summary>
    public const double InSky = 12.5;

    /// <summary>In a telescope all down to this magnitude are stars of the sky, and the picture goes.</summary>
    public const double Faintest = 14;

    // With each magnitude there are so many times as many stars, as a power of ten.
    private const double Growth = 0.35;

    // Magnitudes from the brightest to the faintest, and by how much the brightest is fainter than the whole cluster.
    private const double Depth = 4, Lead = 3.2;

    // Stars of about the brightest magnitude.
    private const double Fewest = 5;

    // The share of a cluster's light that is beyond doubt: of the rest, bright stars would leave a crowd of faint ones where there is none.
    private const double Sure = 0.85;

    // Stars to the twelfth magnitude: so few are a handful, and so many a crowd, if there are as many in a square minute, whose fainter ones nobody parts.
    private const double Handful = 20, Crowd = 60, Most = 50, Dense = 0.15;

    // A prime that is larger than any number of stars here.
    private const long Shuffle = 7919;

    public int Count => (int)(First * Math.Pow(10, Growth * Depth));

    /// <param name="row">Of the table of deep-sky objects.</param>
    /// <param name="all">The stars of the catalogue.</param>
    public static ClusterStars Of(Sheet.Row row, IEnumerable<StarTable.Entry> all)
    {
        const double UnknownMagnitude = 8;
        var (magnitude, diameter) = (row.Number("v_mag"), row.NeededNumber("major_arcmin"));
        var (ra, dec, radius) = (row.NeededNumber("ra_deg"), row.NeededNumber("dec_deg"), diameter / 120);
        var (middle, reach) = (SkyWindow.Direction(ra / 15, dec), MathF.Cos(float.DegreesToRadians((float)radius)));
        var known = all.Where(star => Math.Abs(star.Dec - dec) < radius && Vector3.Dot(star.Direction, middle) > reach)
            .Select(static star => star.Magnitude).ToList();
        var left = (Sure * Light(magnitude ?? UnknownMagnitude)) - known.Sum(Light);

        // The catalogues have the brighter ones.
        var brightest = Math.Max((magnitude ?? UnknownMagnitude) + Lead, DeepStarTiles.Complete);

        // What a cluster sends that has one star of about its brightest magnitude.
        var each = Light(brightest) * Growth / (0.4 - Growth) * (1 - Math.Pow(10, (Growth - 0.4) * Depth));
        var growth = Math.Pow(10, Growth * (12 - brightest));
        var first = Math.Max(Math.Min(left / each, Most / growth), Fewest);
        var toTwelfth = first * growth;
        var density = toTwelfth / (Math.PI / 4 * diameter * diameter);
        return new ClusterStars(brightest, first, (float)(Math.Clamp((toTwelfth - Handful) / (Crowd - Handful), 0, 1) * Math.Min(density / Dense, 1)));
    }

    /// <summary>Whether its stars are part of the star field.</summary>
    public static bool IsInSky(Sheet.Row row) =>
        row["type"] is "OCl" or "*Ass" && !DeepSkyPainter.IsPattern(row["name"]) && row.Whole("messier") != 45
        && row.Number("v_mag") < Faintest - Lead && row.Number("major_arcmin") <= 120;

    /// <summary>Places, with the cluster's edge at 1, which some stand beyond; magnitudes and colour indices.</summary>
    public IEnumerable<(Vector2 Place, float Magnitude, float Bv)> All(int seed)
    {
        var (random, last, count) = (new Random(seed), Vector2.Zero, Count);
        for (var i = 0; i < count; i++)
        {
            // Many stand in small groups and chains.
            var place = i > 0 && random.NextSingle() < 0.3f ? last + Turned(random, 0.03f + (0.07f * random.NextSingle())) : Turned(random, Away(random));

            // In any order, or the brightest would all stand together.
            var rank = (i * Shuffle % count) + 0.5;
            var magnitude = (float)(Brightest + Math.Max(Math.Log10(rank / First) / Growth, 0));
            var isGiant = random.NextSingle() < 0.08f && magnitude < Brightest + 2.5;
            var bv = isGiant ? 1.5f + (0.5f * random.NextSingle()) : -0.15f + (0.4f * random.NextSingle());
            last = place;
            yield return (place, magnitude, bv);
        }
    }

    /// <summary>From the middle of a cluster that has no edge.</summary>
    private float Away(Random random) => (0.5f - (0.2f * Richness)) / MathF.Sqrt(MathF.Pow(0.95f * random.NextSingle(), -2 / 3f) - 1);

    private static Vector2 Turned(Random random, float r)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * random.NextSingle());
        return new(r * cos, r * sin);
    }

    private static double Light(double magnitude) => Math.Pow(10, -0.4 * magnitude);
}
