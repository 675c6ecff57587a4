using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>The stars of the table, found by number or by place.</summary>
internal sealed class StarTable
{
    // Figures name their corners by place, rounded to a ten-thousandth of a degree; a few stand beside their star.
    private const double NearDegrees = 0.05;

    private readonly ILookup<(int, int), Entry> _byPlace;

    public StarTable(string path)
    {
        Stars = [.. new Sheet(path).Rows()
            .Select(row => new Entry(row.Whole("hip")!.Value, row.Number("ra_deg")!.Value, row.Number("dec_deg")!.Value, row.Number("v_mag")!.Value,
            row.Number("b_minus_v") ?? 0, row.Number("parallax_mas"), row))];
        _byPlace = Stars.ToLookup(star => Cell(star.Ra, star.Dec));
    }

    public IReadOnlyList<Entry> Stars { get; }

    /// <summary>The stars that only a telescope shows, as far as all are known.</summary>
    public static IEnumerable<Entry> Deep(string path) => DeepStarTiles.Read(File.ReadAllBytes(path)).All().Where(static star => star.Magnitude < DeepStarTiles.Complete)
        .Select(static star => (Star: star, Place: SkyUtils.WorldToRaDec((Vector3D)star.Direction)))
        .Select(static it => new Entry(0, it.Place.X * 15, it.Place.Y, it.Star.Magnitude, it.Star.Bv, null, default));

    /// <summary>Degrees; right ascension may be negative.</summary>
    public Entry? At(double ra, double dec)
    {
        ra = (ra + 360) % 360;
        var (column, row) = Cell(ra, dec);
        Entry? nearest = null;
        var least = NearDegrees;
        for (var dx = -1; dx <= 1; dx++)
            for (var dy = -1; dy <= 1; dy++)
                foreach (var star in _byPlace[((column + dx + 360) % 360, row + dy)])
                {
                    var distance = double.Hypot((star.Ra - ra) * Math.Cos(double.DegreesToRadians(dec)), star.Dec - dec);
                    // Of two close ones the figure means the bright one.
                    if (distance + (Math.Max(0, star.Magnitude) * 0.0005) >= least)
                        continue;
                    (nearest, least) = (star, distance + (Math.Max(0, star.Magnitude) * 0.0005));
                }
        return nearest;
    }

    private static (int, int) Cell(double ra, double dec) => ((int)Math.Floor(ra) % 360, (int)Math.Floor(dec));

    internal sealed record Entry(int Hip, double Ra, double Dec, double Magnitude, double Bv, double? Parallax, Sheet.Row Row)
    {
        public Vector3 Direction
        {
            get
            {
                var (ra, dec) = (float.DegreesToRadians((float)Ra), float.DegreesToRadians((float)Dec));
                return new Vector3(MathF.Cos(ra) * MathF.Cos(dec), MathF.Sin(ra) * MathF.Cos(dec), MathF.Sin(dec));
            }
        }
    }
}
