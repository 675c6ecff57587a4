using System.Globalization;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The lines between constellations, and the constellation of any point.</summary>
/// <remarks>Points are right ascension in hours and declination in degrees, J2000.</remarks>
public sealed partial class ConstellationBoundaryCollection
{
    private const string Place = "catalogs/constellation_boundaries.dat";

    /// <summary>Set once the file has been read; a missing file leaves no lines.</summary>
    public List<Path>? Paths { get; set; }

    public void Prepare(bool needPaths, bool needConstellationFromPoint)
    {
        if ((!needPaths || Paths != null) && (!needConstellationFromPoint || _constellationFromPointData != null))
            return;
        var paths = Paths ?? Load();
        if (needPaths)
            Paths ??= paths;
        if (needConstellationFromPoint)
            _constellationFromPointData ??= PrepareConstellationFromPoint(paths);
    }

    /// <summary>Records of a count, pairs of numbers and two names; whatever is neither a number nor a letter stands between them.</summary>
    public static List<Path> Parse(string text)
    {
        var paths = new List<Path>();
        var numbers = new List<float>();
        Path? current = null;
        for (var i = 0; i < text.Length; i++)
        {
            if (!IsPart(text[i]))
                continue;
            var start = i;
            while (i < text.Length && IsPart(text[i]))
                i++;
            var token = text.AsSpan(start, i - start);
            if (!char.IsAsciiLetter(token[0]))
            {
                numbers.Add(float.TryParse(token, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0);
                continue;
            }
            var name = token.ToString().ToUpperInvariant();
            if (numbers.Count == 0)
            {
                current?.Parents += " " + name;
                continue;
            }
            Close();
            current = new Path { Parents = name };
            // The first number is the count.
            for (var n = 2; n < numbers.Count; n += 2)
                current.Points.Add(new Vector2(numbers[n - 1], numbers[n]));
            numbers.Clear();
        }
        Close();
        return paths;

        void Close()
        {
            if (current is { Points.Count: > 0 })
                paths.Add(current);
        }
    }

    private static bool IsPart(char c) => char.IsAsciiLetterOrDigit(c) || c is '.' or '-';

    /// <summary>The lines of a file, and none at all of one that is damaged: noise has numbers and names too.</summary>
    public static List<Path> Read(string? text)
    {
        var paths = text == null ? [] : Parse(text);
        if (2 * paths.Count(IsLine) > paths.Count)
            return paths;
        Log.Error($"No borders of constellations: \"{Place}\" {(text == null ? "is missing" : "is damaged")}");
        return [];
    }

    private static bool IsLine(Path path) =>
        path.Points.Count > 1 && path.Parents.Split(' ').Length == 2
            && path.Points.TrueForAll(static point => point is { X: >= 0 and <= 24, Y: >= -90 and <= 90 });

    private static List<Path> Load()
    {
        var text = Resources.Load<string>(Place);
        var paths = Read(text);
        Resources.Release(text);
        return paths;
    }

    /// <summary>One line between two constellations.</summary>
    public sealed class Path
    {
        /// <summary>Their names in upper case with a space between.</summary>
        public string Parents { get; set; } = "";
        public List<Vector2> Points { get; } = [];
    }
}
