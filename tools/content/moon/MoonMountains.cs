using System.Numerics;

namespace Ostrel.Content;

/// <summary>The mountains of the Moon, peak by peak along the course of each range.</summary>
/// <remarks>The photographed relief has their broad forms. What it lacks of the published heights stands on it as single summits.</remarks>
internal sealed class MoonMountains
{
    public const string Ranges = "tables/globes/moon-mountains.tsv";

    private const float RadiusKm = MoonRelief.RadiusKm;

    // Square kilometres of a range for each of its summits.
    private const float Ground = 90;

    // Of the height of a summit the least that the photographed relief is too smooth to show, and how far away the plain is where it counts from.
    private const float LeastUnseen = 0.6f, PlainKm = 55;

    // Of the steepest sides, and of the smallest mountains from top to foot, in km.
    private const float Steepest = 0.5f, SmallestKm = 4.5f;

    // For each width of a valley, so that its floor is even.
    private const int HollowsPerWidth = 4;

    private readonly Func<Vector3, float> _height;
    private readonly Random _chance = new(17);

    /// <param name="height">Of the photographed relief, in km.</param>
    public MoonMountains(StepFiles files, Func<Vector3, float> height)
    {
        _height = height;
        foreach (var range in new Sheet(files.Read(Ranges)).Rows().GroupBy(static row => row["range"]))
        {
            var course = range.Select(static row => new Point(Spot.Of(Number(row, "latitude_deg"), Number(row, "longitude_east_deg")).Direction,
                Number(row, "height_km"), Number(row, "width_km"))).ToArray();
            for (var i = Math.Min(1, course.Length - 1); i < course.Length; i++)
                Add(course[Math.Max(i - 1, 0)], course[i]);
        }
    }

    public List<Landform> All { get; } = [];

    private readonly record struct Point(Vector3 Place, float Height, float Width);

    private static float Number(Sheet.Row row, string column) => (float)row.Number(column)!.Value;

    private void Add(Point from, Point to)
    {
        var way = to.Place - from.Place;
        var (length, width) = (way.Length() * RadiusKm, (from.Width + to.Width) / 2);
        var aside = Vector3.Normalize(Vector3.Cross(from.Place, way.Length() > 0 ? way : Vector3.UnitZ));
        if (from.Height < 0)
        {
            var hollows = (int)(length / width * HollowsPerWidth);
            for (var i = 0; i < hollows; i++)
            {
                var on = (i + 0.5f) / hollows;
                Add(Vector3.Lerp(from.Place, to.Place, on), float.Lerp(from.Height, to.Height, on) * 2 / HollowsPerWidth, width / 2, Vector4.Zero);
            }

            return;
        }

        var summits = (int)MathF.Ceiling((length + width) * width / Ground);
        for (var i = 0; i < summits; i++)
        {
            // The highest ones stand in the middle of the belt.
            var (on, beside) = ((i + _chance.NextSingle()) / summits, _chance.NextSingle() - _chance.NextSingle());
            var place = Vector3.Normalize(Vector3.Lerp(from.Place, to.Place, on) + (aside * (beside * float.Lerp(from.Width, to.Width, on) / 2 / RadiusKm)));
            var height = float.Lerp(from.Height, to.Height, on) * (1 - (0.85f * MathF.Abs(beside))) * (0.5f + (0.5f * _chance.NextSingle()));
            height = Math.Max(height - SeenAbovePlain(place), height * LeastUnseen);
            Add(place, height, Math.Max(height / Steepest * (1 + _chance.NextSingle()), SmallestKm), Landform.AnyBend(_chance, 0.14f));
        }
    }

    /// <param name="foot">How far it reaches, in km.</param>
    private void Add(Vector3 place, float height, float foot, Vector4 bend) =>
        All.Add(new(Vector3.Normalize(place), foot / MountainProfile.Foot / RadiusKm, new MountainProfile(height), bend with { W = bend.W / 2 }));

    private float SeenAbovePlain(Vector3 place)
    {
        const int Points = 12;
        var (east, north) = Landform.Axes(place);
        var plain = float.MaxValue;
        for (var i = 0; i < Points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Points);
            plain = Math.Min(plain, _height(Vector3.Normalize(place + (((east * cos) + (north * sin)) * (PlainKm / RadiusKm)))));
        }

        return Math.Max(0, _height(place) - plain);
    }
}
