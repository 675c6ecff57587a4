using System.Numerics;

namespace Ostrel.Content;

/// <summary>A nebula as the spots and shells that it is made of.</summary>
internal sealed class NebulaShape
{
    private static readonly Dictionary<string, Vector3> _colors = new()
    {
        ["red"] = new(1, 0.25f, 0.32f),
        ["rose"] = new(1, 0.52f, 0.55f),
        ["pink"] = new(0.95f, 0.42f, 0.6f),
        ["violet"] = new(0.72f, 0.36f, 0.82f),
        ["blue"] = new(0.38f, 0.58f, 1),
        ["teal"] = new(0.32f, 0.92f, 0.85f),
        ["gold"] = new(1, 0.72f, 0.36f),
        ["white"] = new(1, 0.95f, 0.92f),
        ["dark"] = default,
    };

    private readonly IReadOnlyList<Part> _parts;

    public NebulaShape(IReadOnlyList<Part> parts)
    {
        var farthest = parts.Max(static part => part.Middle.Length());
        Reach = farthest > 1 ? 1.25f * farthest : 1;
        _parts = [.. parts.Select(part => part with { Middle = part.Middle / Reach, Size = part.Size / Reach })];
    }

    /// <summary>How many times as far as the object its picture reaches: some belong to something larger, which is painted whole.</summary>
    public float Reach { get; }

    public static Dictionary<string, NebulaShape> Read(string path) =>
        new Sheet(path).Rows().GroupBy(row => row["name"]).ToDictionary(rows => rows.Key, rows => new NebulaShape([.. rows.Select(Part.Of)]));

    /// <summary>One that nobody has drawn yet.</summary>
    public static NebulaShape Chance(int seed, float axisRatio, double angleDegrees, bool isReflecting)
    {
        var random = new Random(seed);
        var turn = (float)double.DegreesToRadians(angleDegrees);
        var (sin, cos) = MathF.SinCos(turn);
        var parts = new List<Part> { new(_colors[isReflecting ? "blue" : "red"], 0.5f, default, new(0.6f, 0.6f * axisRatio), turn, 0) };
        for (var i = 0; i < 8; i++)
        {
            var (along, across) = ((random.NextSingle() - 0.5f) * 0.9f, (random.NextSingle() - 0.5f) * 0.9f * axisRatio);
            var place = new Vector2((along * sin) + (across * cos), (along * cos) - (across * sin));
            var size = (0.15f + (0.25f * random.NextSingle())) * MathF.Sqrt(axisRatio);
            if (i > 5)
                parts.Add(new(default, -0.85f, place, new(2 * size, 0.25f * size), MathF.PI * random.NextSingle(), 0));
            else
                parts.Add(new(_colors[isReflecting ? "blue" : i % 3 == 0 ? "rose" : "red"], 0.4f + (0.5f * random.NextSingle()),
                    place, new(size, size * (0.4f + (0.6f * random.NextSingle()))), MathF.PI * random.NextSingle(), 0));
        }
        return new(parts);
    }

    /// <param name="place">East and north of the middle.</param>
    /// <param name="away">How far its clouds are torn from there.</param>
    public Vector3 Light(Vector2 place, Vector2 away)
    {
        var (light, left) = (Vector3.Zero, 1f);
        foreach (var part in _parts)
        {
            var share = part.At(place + (away * part.Torn));
            if (part.Light < 0)
                left *= 1 + (part.Light * share);
            else
                light += part.Color * (part.Light * share);
        }
        return light * Math.Max(left, 0);
    }

    /// <param name="Color">What it glows in.</param>
    /// <param name="Light">Below 0 it hides what lies behind.</param>
    /// <param name="Middle">East and north.</param>
    /// <param name="Size">Half axes.</param>
    /// <param name="Angle">Of the first axis, radians from north over east.</param>
    /// <param name="Hollow">How much of its radius is empty; 0 for a spot that gets weaker from the middle on.</param>
    /// <param name="Torn">Less than 1 for what is so small in its picture that it would be torn to pieces.</param>
    internal readonly record struct Part(Vector3 Color, float Light, Vector2 Middle, Vector2 Size, float Angle, float Hollow, float Torn = 1)
    {
        public static Part Of(Sheet.Row row)
        {
            return new(row.One("color", _colors), Number("light"), new(Number("east"), Number("north")),
                new(Number("long"), Number("wide")), float.DegreesToRadians(Number("angle_deg")), Number("hollow"), (float)(row.Number("torn") ?? 1));
            float Number(string column) => (float)(row.Number(column) ?? 0);
        }

        public float At(Vector2 place)
        {
            var (sin, cos) = MathF.SinCos(Angle);
            var away = place - Middle;
            var r = new Vector2(((away.X * sin) + (away.Y * cos)) / Size.X, ((away.X * cos) - (away.Y * sin)) / Size.Y).LengthSquared();

            // The sight goes through more of a shell near its rim.
            var way = Hollow == 0 ? 0 : (Chord(1 - r) - Chord((Hollow * Hollow) - r)) / MathF.Sqrt(1 - (Hollow * Hollow));
            return Hollow == 0 ? MathF.Exp(-r) : way * way;
        }

        private static float Chord(float square) => MathF.Sqrt(Math.Max(square, 0));
    }
}
