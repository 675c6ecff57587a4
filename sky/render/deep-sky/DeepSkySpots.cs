using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// What stands for a deep-sky object without a picture: a soft spot of its kind, for a cluster a pinch of stars. The sky gives it size and tilt.
/// </summary>
internal static class DeepSkySpots
{
    private const int Size = 64, ClusterSize = 128;

    // So few that they are quickly made, so many that neighbours differ. Each is turned, too.
    private const int Clusters = 6;

    private static readonly Vector3 _old = new(1, 0.9f, 0.74f), _blue = new(0.42f, 0.62f, 1), _red = new(1, 0.42f, 0.46f), _teal = new(0.5f, 0.95f, 0.9f);

    /// <returns>None for what is dark, for single and double stars, and where nobody knows what is there.</returns>
    public static Texture? Of(DeepSpaceObject dso) => dso.DeepSpaceType switch
    {
        DeepSpaceType.DarkNebula or DeepSpaceType.Star or DeepSpaceType.Unknown => null,

        // The sky shows the members of a group, as far as it has them.
        DeepSpaceType.InteractingGalaxy => Load("Haze"),
        DeepSpaceType.GlobularStarCluster => Load("Globular"),
        DeepSpaceType.ReflectionNebula => Load("Reflection"),
        DeepSpaceType.PlanetaryNebula or DeepSpaceType.PossiblePlanetaryNebula or DeepSpaceType.ProtoplanetaryNebula => Load("Planetary"),
        var type when IsCluster(type) => Load(IsHaze(dso) ? "Haze" : "Cluster" + (dso.Id % Clusters)),
        DeepSpaceType.SupernovaRemnant => Load("Emission"),
        _ => dso.GlobalObjectType == DeepSpaceObject.GlobalType.Nebula ? Load("Emission") : Load(IsThin(dso) ? "Haze" : "Galaxy"),
    };

    /// <summary>Whether it is a pinch of stars, which the sky has itself in a near view.</summary>
    public static bool IsStars(DeepSpaceObject dso) => IsCluster(dso.DeepSpaceType) && !IsHaze(dso);

    /// <summary>How it lies in the sky: towards it, and up along its longer axis. Where nobody has measured that, chance turns it.</summary>
    public static QuaternionD Turn(DeepSpaceObject dso)
    {
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(dso.OrientationAngle ?? (dso.MinorSize < dso.MajorSize ? 0 : dso.Id * 137.5)));
        var (north, east) = (SkyUtils.RaDecToWorld(dso.Ra, dso.Dec + 90), SkyUtils.RaDecToWorld(dso.Ra + 6, 0));
        return QuaternionD.LookRotation(SkyUtils.RaDecToWorld(dso.Ra, dso.Dec), (north * cos) + (east * sin));
    }

    private static bool IsCluster(DeepSpaceType type) =>
        type is DeepSpaceType.OpenStarCluster or DeepSpaceType.StarCluster or DeepSpaceType.StellarAssociation or DeepSpaceType.StarCloud
            or DeepSpaceType.ClusterAssociatedWithNebulosity or DeepSpaceType.EmissionObject;

    /// <summary>Whether its stars are so faint that the sky has a handful at most. The magnitude of many clusters is unknown.</summary>
    private static bool IsHaze(DeepSpaceObject cluster) => cluster.Magnitude is > 9 and < float.PositiveInfinity;

    /// <summary>Whether a galaxy's light is spread so widely that it has no heart. By the magnitude of a square arc minute.</summary>
    private static bool IsThin(DeepSpaceObject galaxy) =>
        galaxy.Magnitude + (5 * MathF.Log10(60 * galaxy.AngularDiameter)) is > 16.5f and < float.PositiveInfinity;

    private static Texture? Load(string kind) => Resources.Load<Texture>("Textures/DSO/Spots/" + kind);

    [Resource("Textures/DSO/Spots/Galaxy")]
    private static Texture Galaxy() => Paint(Size, _old, static r => (0.75f * MathF.Exp(-r * 9)) + (0.4f * MathF.Exp(-r * 3)));

    [Resource("Textures/DSO/Spots/Globular")]
    private static Texture Globular() => Paint(Size, _old, static r => 0.95f / (1 + (r * r * 45)));

    [Resource("Textures/DSO/Spots/Haze")]
    private static Texture Haze() => Paint(Size, _old, static r => 0.2f * MathF.Exp(-r * r * 4));

    [Resource("Textures/DSO/Spots/Planetary")]
    private static Texture Planetary() => Paint(Size, _teal,
        static r => (0.4f + (0.25f * MathF.Exp(-MathF.Pow((r - 0.55f) / 0.2f, 2)))) * Math.Clamp((0.95f - r) * 3, 0, 1));

    [Resource("Textures/DSO/Spots/Reflection")]
    private static Texture Reflection() => Paint(Size, _blue, static r => 0.5f * MathF.Exp(-r * r * 3));

    [Resource("Textures/DSO/Spots/Emission")]
    private static Texture Emission() => Paint(Size, _red, static r => 0.4f * MathF.Exp(-r * r * 3));

    [Resource("Textures/DSO/Spots/Cluster0")]
    private static Texture Cluster0() => Pinch(0);

    [Resource("Textures/DSO/Spots/Cluster1")]
    private static Texture Cluster1() => Pinch(1);

    [Resource("Textures/DSO/Spots/Cluster2")]
    private static Texture Cluster2() => Pinch(2);

    [Resource("Textures/DSO/Spots/Cluster3")]
    private static Texture Cluster3() => Pinch(3);

    [Resource("Textures/DSO/Spots/Cluster4")]
    private static Texture Cluster4() => Pinch(4);

    [Resource("Textures/DSO/Spots/Cluster5")]
    private static Texture Cluster5() => Pinch(5);

    /// <param name="size">Pixels.</param>
    /// <param name="color">Of its light.</param>
    /// <param name="light">By the distance from the middle; it ends softly at 1.</param>
    private static Texture Paint(int size, Vector3 color, Func<float, float> light)
    {
        var picture = new Vector3[size * size];
        for (var i = 0; i < picture.Length; i++)
            if (Place(i, size).Length() is < 1 and var r)
                picture[i] = color * (light(r) * Math.Min((1 - r) * 3, 1));
        return Finish(picture, size);
    }

    private static Texture Pinch(int seed)
    {
        var random = new Random(seed);
        var picture = new Vector3[ClusterSize * ClusterSize];
        for (var star = 0; star < 16 + (4 * seed); star++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var (away, bright) = (0.85f * MathF.Pow(random.NextSingle(), 0.75f), MathF.Pow(random.NextSingle(), 2));
            var (place, color) = (new Vector2(cos, sin) * away, Vector3.Lerp(_old, _blue, 0.7f * random.NextSingle()) * (0.35f + (0.65f * bright)));
            var radius = 0.022f + (0.014f * bright);
            for (var i = 0; i < picture.Length; i++)
                if (Vector2.DistanceSquared(Place(i, ClusterSize), place) / (radius * radius) is < 9 and var r)
                    picture[i] += color * MathF.Exp(-r);
        }
        return Finish(picture, ClusterSize);
    }

    private static Vector2 Place(int pixel, int size) => (new Vector2((pixel % size) + 0.5f, (pixel / size) + 0.5f) * 2 / size) - Vector2.One;

    private static Texture Finish(Vector3[] picture, int size)
    {
        var texture = new Texture(size, size, PixelFormat.Rgba8, mips: true) { Filter = Filter.Trilinear, Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < picture.Length; i++)
        {
            for (var channel = 0; channel < 3; channel++)
                pixels[(4 * i) + channel] = (byte)(255 * Math.Min(picture[i][channel], 1));
            pixels[(4 * i) + 3] = 255;
        }
        texture.Upload();
        return texture;
    }
}
