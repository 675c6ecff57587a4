using System.Numerics;

namespace Ostrel.Content;

/// <summary>All craters of the Moon that a telescope shows: named ones, smaller ones at their places on the map, and the smallest scattered.</summary>
internal sealed class MoonCraters
{
    public const string Named = "tables/surface-features.tsv";
    public const string Nameless = "tables/globes/moon-craters.tsv";

    private const float RadiusKm = MoonRelief.RadiusKm;

    // Kilometres of diameter. Half as large, four times as many.
    private const int Scattered = 150_000;
    private const float Smallest = 2, LargestScattered = 16;

    // Of seas, as the map has them, 0 to 255, and how many of the scattered craters they have kept.
    private const float DarkGround = 100, LeftOnSeas = 0.1f;

    // Of a crater whose floor lies in a sea, compared with the ground around it.
    private const float DarkFloor = 0.85f;

    // In radii, how round the sharpest edges are; those of craters larger than this wear down no farther.
    private const float Sharpest = 0.025f, LargestRound = 40;

    /// <summary>How many sizes the shapes have for each doubling, and how many depths.</summary>
    private const int SizesPerDoubling = 5, Depths = 8;

    private readonly Dictionary<(int Size, int Depth, bool IsSharp), CraterProfile> _profiles = [];
    private readonly Func<Vector3, float> _light, _height;

    /// <param name="light">Of the map at a place, 0 to 255.</param>
    /// <param name="height">Of the photographed relief, in km.</param>
    public MoonCraters(StepFiles files, Func<Vector3, float> light, Func<Vector3, float> height)
    {
        (_light, _height) = (light, height);
        var chance = new Random(61);
        foreach (var row in new Sheet(files.Read(Named)).Rows())
            if (row["body"] == "Moon" && row["kind"] == "crater" && row.Number("diameter_km") is >= Smallest and var diameter)
                AddSeen(Place(row), (float)diameter, Bend(chance));
        foreach (var row in new Sheet(files.Read(Nameless)).Rows())
        {
            var diameter = (float)row.NeededNumber("diameter_km");
            if (diameter > 20)
                AddSeen(Place(row), diameter, Bend(chance));
            else
                Add(Place(row), diameter, 0.35f + (0.65f * (float)row.NeededNumber("freshness")), false, Bend(chance));
        }

        for (var i = 0; i < Scattered; i++)
        {
            var place = Spot.Of(MathF.Asin((chance.NextSingle() * 2) - 1) * 180 / MathF.PI, (chance.NextSingle() * 360) - 180).Direction;
            var diameter = Smallest / MathF.Sqrt(1 - (chance.NextSingle() * (1 - MathEx.Square(Smallest / LargestScattered))));
            var depth = 0.1f + (0.5f * chance.NextSingle());

            // Maps of other sizes differ a little: all chances are taken, or the rest of the craters would be others.
            var (isLeft, bend) = (chance.NextSingle() < LeftOnSeas, Bend(chance));
            if (isLeft || light(place) > DarkGround)
                Add(place, diameter, depth, false, bend);
        }
    }

    public List<Landform> All { get; } = [];

    private static Vector3 Place(Sheet.Row row) =>
        Spot.Of((float)row.NeededNumber("latitude_deg"), (float)row.NeededNumber("longitude_east_deg")).Direction;

    /// <summary>One so large that the photographed relief tells how deep it still is.</summary>
    private void AddSeen(Vector3 middle, float diameter, Vector4 bend)
    {
        var radius = diameter / 2 / RadiusKm;
        var isSharp = Ring(_light, middle, radius * 0.4f) < DarkFloor * Ring(_light, middle, radius * 1.5f)
            || Ring(_light, middle, radius * 0.4f) < DarkGround * 0.8f;
        var fresh = Profile(diameter, 1, true).DepthSeen;
        var depth = (Ring(_height, middle, radius) - Ring(_height, middle, radius * 0.25f)) / Math.Max(fresh, 0.1f);
        Add(middle, diameter, Math.Clamp(depth, 0.15f, 1), isSharp, bend);
    }

    private void Add(Vector3 middle, float diameter, float depth, bool isSharp, Vector4 bend) =>
        All.Add(new(middle, diameter / 2 / RadiusKm, Profile(diameter, depth, isSharp), bend));

    // No rim is a perfect circle.
    private static Vector4 Bend(Random chance) => Landform.AnyBend(chance, 0.045f);

    private static float Ring(Func<Vector3, float> value, Vector3 middle, float radius)
    {
        const int Points = 16;
        var (east, north) = Landform.Axes(middle);
        var sum = 0f;
        for (var i = 0; i < Points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Points);
            sum += value(Vector3.Normalize(middle + (((east * cos) + (north * sin)) * radius)));
        }

        return sum / Points;
    }

    /// <summary>Craters of nearly the same size and depth have one shape.</summary>
    private CraterProfile Profile(float diameter, float depth, bool isSharp)
    {
        var key = ((int)MathF.Round(MathF.Log2(diameter) * SizesPerDoubling), (int)MathF.Round(depth * Depths), isSharp);
        if (_profiles.TryGetValue(key, out var known))
            return known;
        var (size, left) = (MathF.Pow(2, key.Item1 / (float)SizesPerDoubling), key.Item2 / (float)Depths);
        var wear = isSharp ? 0 : 0.12f * (1 - left) * Math.Min(1, LargestRound / size);
        return _profiles[key] = new(size, left, Sharpest + wear, MoonRelief.Blur);
    }
}
