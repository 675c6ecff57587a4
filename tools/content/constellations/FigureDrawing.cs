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
/// use face 0 0 8 20          another drawing with its middle there, its half size, and turned left by so many degrees; mirrored when the size is negative
/// </code>
/// </remarks>
internal sealed class FigureDrawing
{
    public List<Part> Parts { get; } = [];

    public static FigureDrawing Read(string file)
    {
        var drawing = new FigureDrawing();
        drawing.Add(file, Matrix3x2.CreateScale(0.01f));
        return drawing;
    }

    private void Add(string file, Matrix3x2 place)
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
                Add(words[0], words, place, Path.GetDirectoryName(file)!);
            }
            catch (Exception e) when (e is FormatException or ArgumentException or IOException)
            {
                throw new StepException($"{file}, line {number}: {e.Message}");
            }
        }
    }

    private void Add(string kind, string[] words, Matrix3x2 place, string folder)
    {
        if (kind == "part")
        {
            Parts.Add(new());
            return;
        }
        if (kind == "use")
        {
            var numbers = Array.ConvertAll(words[2..], Number);
            var turned = Matrix3x2.CreateScale(numbers[2] / 100, Math.Abs(numbers[2]) / 100) * Matrix3x2.CreateRotation(float.DegreesToRadians(numbers[3]));
            Add(Path.Combine(folder, words[1] + ".txt"), turned * Matrix3x2.CreateTranslation(numbers[0], numbers[1]) * place);
            return;
        }
        var step = kind == "limb" ? 3 : 2;
        if (kind is not ("limb" or "outline" or "line") || words.Length == 1 || (words.Length - 1) % step != 0)
            throw new FormatException($"\"{kind}\" with {words.Length - 1} numbers");
        var scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        var points = words.Skip(1).Select(Number).Chunk(step)
            .Select(it => new Vector3(Vector2.Transform(new(it[0], it[1]), place), step == 3 ? it[2] * scale : 0));
        Parts[^1].Add(kind, [.. points]);
    }

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    internal sealed class Part
    {
        public Silhouette Body { get; } = new();

        /// <summary>Each as a smooth row of points.</summary>
        public List<Vector3[]> Lines { get; } = [];

        public void Add(string kind, List<Vector3> points)
        {
            if (kind == "limb")
                Body.AddLimb(points);
            else if (kind == "outline")
                Body.AddOutline(points);
            else
                Lines.Add(Silhouette.Curve(points, isClosed: false));
        }
    }
}
