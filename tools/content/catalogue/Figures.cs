using System.Numerics;
using System.Text.Json;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>The constellations and asterisms with the stars and lines of their figures.</summary>
internal static class Figures
{
    private const int PointerRank = 6;

    public static IEnumerable<Ostrel.Sky.Data.Constellation> Read(string package, StarTable stars, string names, Ids ids)
    {
        var latin = new Sheet(names).Rows().ToDictionary(row => row["iau"], row => row["latin"]);
        var seen = new HashSet<string>();
        var features = Features(package, "constellations.lines.json");
        var frames = Frames(features);
        foreach (var (id, _, _, lines) in features)
        {
            var key = seen.Add(id) ? id : id + "2";
            var made = Make(ids.Of("constellation", key), id, latin[id], id, ConstellationType.Regular, lines, stars, frames[id]);
            made.Model = id;
            yield return made;
        }
        foreach (var (id, quoted, rank, lines) in Features(package, "asterisms.json").GroupBy(figure => figure.Id)
            .Select(group => group.First() with { Lines = [.. group.SelectMany(part => part.Lines)] }))
        {
            // Asterisms begin behind all constellations, whatever comes to those.
            var isPointer = rank >= PointerRank;
            var name = quoted is ['\'', .. var bare, '\''] ? bare : quoted;
            yield return Make(1000 + ids.Of("asterism", id), name, name, id,
                isPointer ? ConstellationType.RayHelper : ConstellationType.Asterism, lines, stars, FrameOf(lines, isPainted: false));
        }
    }

    /// <summary>Of all constellations, by abbreviation. Serpens has a head and a tail, and one picture for both.</summary>
    internal static Dictionary<string, FigureFrame> Frames(string package) => Frames(Features(package, "constellations.lines.json"));

    /// <summary>The lines of each constellation from star to star, by abbreviation. Right ascension in degrees, also below 0.</summary>
    internal static Dictionary<string, List<List<(double Ra, double Dec)>>> Lines(string package) =>
        Features(package, "constellations.lines.json").GroupBy(figure => figure.Id)
            .ToDictionary(group => group.Key, group => group.SelectMany(figure => figure.Lines).ToList());

    /// <summary>Places along the lines of each constellation, close enough to tell how far away it is.</summary>
    internal static Dictionary<string, List<(double Ra, double Dec)>> Traces(string package) =>
        Lines(package).ToDictionary(lines => lines.Key, lines => lines.Value.SelectMany(Trace).ToList());

    private static IEnumerable<(double Ra, double Dec)> Trace(List<(double Ra, double Dec)> line)
    {
        const int Pieces = 8;
        var directions = line.ConvertAll(point => SkyUtils.RaDecToWorld((point.Ra + 360) % 360 / 15, point.Dec));
        for (var i = 1; i < directions.Count; i++)
            for (var piece = 0; piece <= Pieces; piece++)
            {
                var place = SkyUtils.WorldToRaDec((directions[i - 1] + ((directions[i] - directions[i - 1]) * ((double)piece / Pieces))).Normalized);
                yield return (place.X, place.Y);
            }
    }

    private static Dictionary<string, FigureFrame> Frames(IEnumerable<(string Id, string Name, int Rank, List<List<(double Ra, double Dec)>> Lines)> figures) =>
        figures.GroupBy(figure => figure.Id).ToDictionary(group => group.Key, group => FrameOf(group.SelectMany(figure => figure.Lines), isPainted: true));

    private static FigureFrame FrameOf(IEnumerable<List<(double Ra, double Dec)>> lines, bool isPainted) =>
        FigureFrame.Around(lines.SelectMany(line => line).Select(point => ((point.Ra + 360) % 360 / 15, point.Dec)), isPainted);

    private static Ostrel.Sky.Data.Constellation Make(int id, string name, string latin, string tag,
        ConstellationType type, List<List<(double Ra, double Dec)>> lines, StarTable stars,
        FigureFrame frame)
    {
        var pairs = new List<(int, int)>();
        var corners = new Dictionary<int, StarTable.Entry>();
        foreach (var line in lines)
        {
            StarTable.Entry? before = null;
            foreach (var (ra, dec) in line)
            {
                var star = stars.At(ra, dec);
                if (star != null)
                    corners[star.Id] = star;
                if (before != null && star != null && star != before && !pairs.Contains((before.Id, star.Id)) && !pairs.Contains((star.Id, before.Id)))
                    pairs.Add((before.Id, star.Id));
                before = star;
            }
        }
        var middle = Vector3.Normalize(corners.Values.Aggregate(Vector3.Zero, (sum, star) => sum + star.Direction));
        return new()
        {
            Id = id,
            Name = name,
            L10nTag = tag,
            LatinName = latin,
            ConstellationType = type,
            Ra = (float.RadiansToDegrees(MathF.Atan2(middle.Y, middle.X)) + 360) % 360 / 15,
            Dec = float.RadiansToDegrees(MathF.Asin(middle.Z)),
            Magnitude = corners.Values.Min(star => star.Magnitude),
            NumberOfStars = corners.Count,
            StarIds = [.. corners.Keys],
            StarPairs = pairs,
            ImageRa = Math.Round(frame.Ra, 5),
            ImageDec = Math.Round(frame.Dec, 4),
            ImageAngle = 0,
            ImageScale = Math.Round(frame.Scale, 5),
        };
    }

    private static List<(string Id, string Name, int Rank, List<List<(double Ra, double Dec)>> Lines)> Features(string package, string file)
    {
        using var json = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(package, "data", file)));
        var features = new List<(string, string, int, List<List<(double, double)>>)>();
        foreach (var feature in json.RootElement.GetProperty("features").EnumerateArray())
        {
            var (properties, lines) = (feature.GetProperty("properties"), feature.GetProperty("geometry").GetProperty("coordinates"));
            features.Add((feature.GetProperty("id").GetString()!, properties.TryGetProperty("n", out var name) ? name.GetString()! : "",
                properties.TryGetProperty("p", out var rank) ? int.Parse(rank.ToString()) : 0,
                [.. lines.EnumerateArray().Select(line => line.EnumerateArray().Select(point => (point[0].GetDouble(), point[1].GetDouble())).ToList())]));
        }
        return features;
    }
}
