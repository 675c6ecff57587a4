using System.Globalization;
using System.Numerics;

namespace Ostrel.Content;

/// <summary>A figure as it is drawn: parts from back to front, each a body with lines on it.</summary>
/// <remarks>
/// A drawing is a text. Numbers are hundredths of the way from the middle of the picture to its side, x to the right, y up; a point given twice is a corner.
/// <code>
/// part                       a new part, in front of those before
/// limb 0 0 5  10 20 3        a tube: places with half its width
/// outline 0 0  10 0  5 9     a closed shape
/// line 0 0  10 10            a stroke on the part
/// fade 0 0  10 0             the part dissolves from the first place on and is gone at the second
/// </code>
/// </remarks>
internal sealed class FigureDrawing
{
    public List<Part> Parts { get; } = [];

    public static FigureDrawing Read(string file)
    {
        var drawing = new FigureDrawing();
        drawing.Add(file);
        return drawing;
    }

    private void Add(string file)
    {
        var number = 0;
        foreach (var line in File.ReadLines(file))
        {
            number++;
            var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            try
            {
                Add(words[0], words);
            }
            catch (Exception e) when (e is FormatException or ArgumentException or IOException)
            {
                throw new StepException($"{file}, line {number}: {e.Message}");
            }
        }
    }

    private void Add(string kind, string[] words)
    {
        if (kind == "part")
        {
            Parts.Add(new());
            return;
        }
        var step = kind == "limb" ? 3 : 2;
        if (kind is not ("limb" or "outline" or "line" or "fade") || words.Length == 1 || (words.Length - 1) % step != 0)
            throw new FormatException($"\"{kind}\" with {words.Length - 1} numbers");
        var points = words.Skip(1).Select(Number).Chunk(step).Select(it => new Vector3(it[0], it[1], step == 3 ? it[2] : 0) / 100);
        Parts[^1].Add(kind, [.. points]);
    }

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    internal sealed class Part
    {
        private (Vector2 From, Vector2 To)? _fade;

        public Silhouette Body { get; } = new();

        /// <summary>Each as a smooth row of points.</summary>
        public List<Vector3[]> Lines { get; } = [];

        /// <summary>How much of the part is left at a place: all but where half a figure dissolves.</summary>
        public float Presence(Vector2 place)
        {
            if (_fade is not { } fade)
                return 1;
            var way = fade.To - fade.From;
            var share = Math.Clamp(Vector2.Dot(place - fade.From, way) / way.LengthSquared(), 0, 1);
            return 1 - (share * share * (3 - (2 * share)));
        }

        public void Add(string kind, List<Vector3> points)
        {
            if (kind == "fade")
                _fade = (Flat(points[0]), Flat(points[1]));
            else if (kind == "limb")
                Body.AddLimb(points);
            else if (kind == "outline")
                Body.AddOutline(points);
            else
                Lines.Add(Silhouette.Curve(points, isClosed: false));
        }

        private static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
    }
}
