using System.Numerics;

namespace Ostrel.Content;

/// <summary>Makes a ball of old stars for each of the twelve classes of globular clusters, the densest first.</summary>
internal static class ClusterModels
{
    private const int Classes = 12, Stars = 14_000;
    private const float Radius = 0.5f;

    /// <summary>Of a star, in pixels of white.</summary>
    private const float MeanLight = 4;

    private static readonly Vector3 _giant = new(1, 0.72f, 0.42f), _white = new(1, 0.95f, 0.86f), _blue = new(0.66f, 0.8f, 1);

    [Step("cluster-models", Writes = ["DSO/Mesh"], Code = ["engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files) => Parallel.For(1, Classes + 1, number =>
    {
        var (cloud, random) = (new PointCloud(), new Random(number));
        var core = 0.012f * MathF.Pow(22, (number - 1f) / (Classes - 1));
        var radii = Radii(core);
        for (var i = 0; i < Stars; i++)
        {
            var share = random.NextSingle();
            var r = radii[(int)(share * radii.Length)];
            var place = GalaxyModels.Direction(random.NextSingle(), random.NextSingle()) * r;

            // Few giants give most of the light.
            var bright = MathF.Pow(random.NextSingle(), 9);
            var color = random.NextSingle() < 0.2f + (0.5f * bright) ? _giant : random.NextSingle() < 0.1f ? _blue : _white;

            // Where they crowd, the picture would be nothing but white.
            var crowd = share * Stars * MeanLight / (MathF.PI * r * r * PointCloud.Pixels * PointCloud.Pixels);
            cloud.Add(place, color, (1.4f + (26 * bright)) * (1 - MathF.Exp(-crowd)) / crowd, 4 + (5 * MathF.Sqrt(bright)));
        }
        cloud.Write(files, $"DSO/Mesh/Globular_{number}");
    });

    /// <summary>Of stars that hold each other: even within the core, and thinning out to the edge where the galaxy takes them.</summary>
    private static float[] Radii(float core)
    {
        const int Steps = 4000;
        var (sums, sum) = (new double[Steps], 0.0);
        for (var i = 0; i < Steps; i++)
        {
            var r = (i + 0.5) / Steps * Radius;
            sums[i] = sum += r * r * Math.Pow(1 + (r * r / (core * core)), -1.5) * (1 - (r / Radius));
        }
        var (radii, at) = (new float[Steps], 0);
        for (var i = 0; i < Steps; i++)
        {
            while (sums[at] < (i + 0.5) / Steps * sum)
                at++;
            radii[i] = (at + 0.5f) / Steps * Radius;
        }
        return radii;
    }
}
