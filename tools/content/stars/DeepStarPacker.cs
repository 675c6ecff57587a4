using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.Data;

namespace Ostrel.Content;

/// <summary>
/// Packs the stars that only a telescope shows: those of the Tycho-2 Catalogue that the tables lack. The packed file belongs to the repository, so this runs
/// only by hand, after a change in the tables of stars:
/// <code>
/// apt-get source --download-only tycho2       (of Debian, 121 MB; it needs a line "deb-src" among the sources of apt)
/// tar xf tycho2_2.orig.tar.xz -C FOLDER
/// ./run content tycho2 FOLDER
/// </code>
/// </summary>
internal static class DeepStarPacker
{
    public const string Name = "tycho2";

    private const float Faintest = 12;

    // When the satellite saw these stars. Then their places are compared: what moves is found without its motion, which pairs often lack.
    private const double Seen = 1991.5;

    // Degrees. Two entries so close are the same star; a companion stands in the table of double stars.
    private const double Same = 2 / 3600.0, SameOfPair = 3 / 3600.0;

    // Of some bright pairs the table has the place of both together.
    private const double Bright = 6, SameOfBright = 8 / 3600.0;

    // Entries that the table of stars has as one, with the light of both: from so far on a telescope parts them.
    private const double Parted = 2.5 / 3600.0;

    public static int Run(string folder)
    {
        if (!File.Exists(Path.Combine(folder, "suppl_1.dat")))
        {
            Console.Error.WriteLine($"\"{folder}\" has no Tycho-2 Catalogue: see {nameof(DeepStarPacker)}.cs");
            return 1;
        }

        var stars = new StarTable(Table("stars")).Stars.ToDictionary(static star => star.Id);
        var (taken, pairs) = (new TakenPlaces(), new HashSet<int>());
        foreach (var star in stars.Values)
        {
            var (ra, dec) = PlaceThen(star);
            taken.Add(ra, dec, star.Magnitude < Bright ? SameOfBright : Same, star.Magnitude);
        }
        foreach (var pair in new Sheet(Table("double-stars")).Rows())
        {
            if (!stars.TryGetValue(StarTable.NeededId(pair, "star"), out var star) || pair.Number("separation_arcsec") is not { } apart)
                continue;
            var (ra, dec) = PlaceThen(star);
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(pair.Number("angle_deg") ?? 0));
            if (pair.Number("period_years") != null)
                taken.Add(ra, dec, 2 * apart / 3600, null);
            else
                taken.Add(ra + (apart / 3600 * sin / Math.Cos(double.DegreesToRadians(dec))), dec + (apart / 3600 * cos), SameOfPair, null);

            // With the number of its star it is this companion, wherever it stood then.
            if (pair.Text("companion") == null)
                pairs.Add(star.Id);
        }

        // Of several entries with one Hipparcos number, the brightest is the star itself.
        var entries = Read(folder);
        var itself = entries.Where(star => stars.ContainsKey(star.Hip)).GroupBy(static star => star.Hip)
            .ToDictionary(static its => its.Key, static its => its.MinBy(static star => star.Magnitude)!);
        var kept = entries.Where(star => star.Magnitude < Faintest && !stars.ContainsKey(star.Number.Id) && !pairs.Contains(star.Hip)
            && (itself.GetValueOrDefault(star.Hip) is not { } main || (main != star && Distance(main, star) >= Parted))
            && !taken.Has(star.Ra, star.Dec, star.Magnitude)).ToList();

        // They belong into the tables: in wide fields, where these tiles rest, they are seen too.
        foreach (var star in kept.Where(static star => star.Magnitude < DeepStarTiles.First).OrderBy(static star => star.Ra))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"The tables lack {star.Number}: {star.Ra:0.0000} {star.Dec:0.0000}, magnitude {star.Magnitude:0.00}, colour {star.Bv:0.00}"));
        kept.RemoveAll(static star => star.Magnitude < DeepStarTiles.First);
        var file = Path.Combine(Places.Shipped, DeepStarTiles.Path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, DeepStarTiles.Pack(kept
            .Select(static star => (Star: star, Place: StarEpoch.Place(star.Ra, star.Dec, star.East, star.North, Seen)))
            .Select(static it => (it.Star.Number, it.Place.Ra, it.Place.Dec, it.Star.Magnitude, it.Star.Bv))));
        Console.WriteLine($"{kept.Count} stars of {entries.Count}, {new FileInfo(file).Length / 1e6:0.0} MB");
        return 0;
    }

    private static string Table(string name) => Path.Combine(Places.Shipped, "tables", name + ".tsv");

    private static (double Ra, double Dec) PlaceThen(StarTable.Entry star) => StarTable.Place(star.Row, Seen);

    private static double Distance(Entry a, Entry b) =>
        double.Hypot(Math.IEEERemainder(a.Ra - b.Ra, 360) * Math.Cos(double.DegreesToRadians(a.Dec)), a.Dec - b.Dec);

    /// <summary>Both files, and where each has right ascension, declination, both magnitudes and the number of Hipparcos.</summary>
    private static List<Entry> Read(string folder) =>
        [.. Directory.GetFiles(folder, "tyc2.dat.*").Order().AsParallel().AsOrdered()
                .SelectMany(static file => File.ReadLines(file).Select(static line => Star(line, 152, 165, 110, 123, 142)).OfType<Entry>()),
            .. File.ReadLines(Path.Combine(folder, "suppl_1.dat")).Select(static line => Star(line, 15, 28, 83, 96, 115)).OfType<Entry>()];

    // Magnitudes and colours of Johnson's system, as the catalogue's introduction gives them.
    private static Entry? Star(string line, int ra, int dec, int bt, int vt, int hip)
    {
        const double UsualColor = 0.7;
        var (blue, green) = (Number(line, bt, 6), Number(line, vt, 6));
        if (Number(line, ra, 12) is not { } x || Number(line, dec, 12) is not { } y || (green ?? blue - UsualColor) is not { } v)
            return null;
        var color = (blue - green) ?? UsualColor;
        return new(new((int)Number(line, 0, 4)!, (int)Number(line, 5, 5)!, (int)Number(line, 11, 1)!), x, y, Number(line, 41, 7) ?? 0, Number(line, 49, 7) ?? 0,
            (float)(v - (0.09 * color)), (float)(0.85 * color), (int)(Number(line, hip, 6) ?? 0));
    }

    private static double? Number(string line, int from, int length) => line.Length >= from + length
        && double.TryParse(line.AsSpan(from, length), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Places of the year in which they were seen, in degrees; motions as <see cref="StarEpoch"/> takes them.</summary>
    private sealed record Entry(TychoNumber Number, double Ra, double Dec, double East, double North, float Magnitude, float Bv, int Hip);

    /// <summary>Places of stars that are drawn already.</summary>
    private sealed class TakenPlaces
    {
        // Stars of the same place and quite another brightness are two.
        private const double Alike = 1.5;
        private const double Cell = 0.02, Farthest = 0.003;

        private readonly Dictionary<(int, int), List<(double Ra, double Dec, double Reach, double? Magnitude)>> _cells = [];

        public void Add(double ra, double dec, double reach, double? magnitude)
        {
            var key = ((int)Math.Floor(ra / Cell), (int)Math.Floor(dec / Cell));
            if (!_cells.TryGetValue(key, out var list))
                _cells[key] = list = [];
            list.Add((ra, dec, reach, magnitude));
        }

        public bool Has(double ra, double dec, double magnitude)
        {
            var cos = Math.Cos(double.DegreesToRadians(dec));
            var (column, row, wide) = ((int)Math.Floor(ra / Cell), (int)Math.Floor(dec / Cell), (int)Math.Ceiling(Farthest / Cell / Math.Max(cos, 0.002)));
            for (var y = row - 1; y <= row + 1; y++)
                for (var x = column - wide; x <= column + wide; x++)
                    if (_cells.TryGetValue((x, y), out var list) && list.Exists(one => double.Hypot((one.Ra - ra) * cos, one.Dec - dec) < one.Reach
                        && (one.Magnitude is not { } its || Math.Abs(its - magnitude) < Alike)))
                        return true;
            return false;
        }
    }
}
