using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.Data;

namespace Ostrel.Content;

/// <summary>The stars of the table, found by number or by place, each where it stands in the year of this sky.</summary>
internal sealed class StarTable
{
    // Figures name their corners by place, rounded to a ten-thousandth of a degree; a few stand beside their star.
    private const double NearDegrees = 0.05;

    // Where they stood in 2000, as figures have them.
    private readonly ILookup<(int, int), (double Ra, double Dec, Entry Star)> _byPlace;

    public StarTable(string path)
    {
        Stars = [.. new Sheet(path).Rows().Select(static row => Read(row, NeededId(row, "star")))];
        _byPlace = Stars.Select(static star => (star.Row.NeededNumber("ra_deg"), star.Row.NeededNumber("dec_deg"), star))
            .ToLookup(static place => Cell(place.Item1, place.Item2));
    }

    public IReadOnlyList<Entry> Stars { get; }

    /// <summary>The stars that only a telescope shows, as far as all are known.</summary>
    public static IEnumerable<Entry> Deep(string path) => DeepStarTiles.Read(File.ReadAllBytes(path)).All()
        .Where(static star => star.Magnitude < DeepStarTiles.Complete)
        .Select(static star => (Star: star, Place: SkyUtils.WorldToRaDec((Vector3D)star.Direction)))
        .Select(static it => new Entry(0, it.Place.X * 15, it.Place.Y, it.Star.Magnitude, it.Star.Bv, null, default));

    /// <summary>The id of a star that a table names by its number: that of Hipparcos, or of Tycho-2 where it has no other.</summary>
    public static int? Id(Sheet.Row row, string column) =>
        row.Text(column) is { } number ? TychoNumber.Read(number)?.Id ?? row.Whole(column) : null;

    public static int NeededId(Sheet.Row row, string column) => Id(row, column) ?? row.NeededWhole(column);

    /// <summary>Degrees; right ascension may be negative.</summary>
    public Entry? At(double ra, double dec)
    {
        ra = (ra + 360) % 360;
        var (column, row) = Cell(ra, dec);
        Entry? nearest = null;
        var least = NearDegrees;
        for (var dx = -1; dx <= 1; dx++)
            for (var dy = -1; dy <= 1; dy++)
                foreach (var (itsRa, itsDec, star) in _byPlace[((column + dx + 360) % 360, row + dy)])
                {
                    var distance = double.Hypot((itsRa - ra) * Math.Cos(double.DegreesToRadians(dec)), itsDec - dec);
                    // Of two close ones the figure means the bright one.
                    if (distance + (Math.Max(0, star.Magnitude) * 0.0005) >= least)
                        continue;
                    (nearest, least) = (star, distance + (Math.Max(0, star.Magnitude) * 0.0005));
                }
        return nearest;
    }

    /// <summary>Where a star of the table stands in a year.</summary>
    public static (double Ra, double Dec) Place(Sheet.Row row, double year) => StarEpoch.Place(
        row.NeededNumber("ra_deg"), row.NeededNumber("dec_deg"), row.Number("pm_east_mas") ?? 0, row.Number("pm_north_mas") ?? 0, to: year);

    private static Entry Read(Sheet.Row row, int id)
    {
        var (ra, dec) = Place(row, StarEpoch.Year);
        return new(id, ra, dec, row.NeededNumber("v_mag"), row.Number("b_minus_v") ?? 0, row.Number("parallax_mas"), row);
    }

    private static (int, int) Cell(double ra, double dec) => ((int)Math.Floor(ra) % 360, (int)Math.Floor(dec));

    internal sealed record Entry(int Id, double Ra, double Dec, double Magnitude, double Bv, double? Parallax, Sheet.Row Row)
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
