using System.Numerics;

namespace Ostrel.Content;

/// <summary>Shapes and grounds for bodies too small to be round: one for all asteroids, one for all nuclei of comets. Dwarf planets are round.</summary>
internal static class SmallModels
{
    private const int Faces = 96;
    private const int Size = 256, LargestLod = 1;

    [Step("small-bodies", Writes = ["Asteroids", "Dwarfs", "PlanetsUpgrade/Comets"], Code = ["tools/content/pictures", "engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files)
    {
        // A lump with a few flat sides; a dark nucleus of two parts; a ball.
        Write(files, "Asteroids", "Asteroid", 301, Light.Of("#8F867C"), static (noise, p) =>
            0.8f + (0.16f * noise.Fractal(p * 1.1f, 3, 0.55f)) - (0.05f * noise.Ridges(p * 3, 2)), new(1, 0.78f, 0.72f));
        Write(files, "PlanetsUpgrade/Comets", "Default", 311, Light.Of("#4A443E"),
            static (noise, p) => 0.62f + (0.3f * p.X * p.X) + (0.1f * noise.Fractal(p * 1.8f, 4, 0.6f)), new(1, 0.7f, 0.75f));
        WriteShape(files, "Asteroids", "Moon", new(331), static (noise, p) => 1 + (0.12f * noise.Fractal(p * 1.1f, 2, 0.4f)), new(1.16f, 0.89f, 0.97f));
        Write(files, "Dwarfs", "Dwarf", 321, Light.Of("#A59C92"), static (_, _) => 1, Vector3.One);
    }

    /// <param name="radius">In a direction from the middle.</param>
    private static void Write(StepFiles files, string folder, string name, int seed, Vector3 color, Func<Noise, Vector3, float> radius, Vector3 scale)
    {
        var noise = new Noise(seed);
        WriteShape(files, folder, name, noise, radius, scale);

        var (picture, craters) = (new GlobePicture(Size), new Craters(Size, seed + 1));
        craters.Scatter(260, 2, 14, seed + 2);
        RockGlobes.PaintGround(picture, craters, 0.7f, (spot, _, _) => color * (1 + (0.3f * noise.Fractal(spot.Direction * 5, 6, 0.7f))));
        LevelFiles.Write(files, $"{folder}/Main/{name}", picture, LargestLod);
    }

    private static void WriteShape(StepFiles files, string folder, string name, Noise noise, Func<Noise, Vector3, float> radius, Vector3 scale)
    {
        using var mesh = Spheres.Ball(Faces);
        mesh.SetPositions([.. mesh.Positions.ToArray().Select(p => p * radius(noise, p) * scale)]);

        // Both ends of a row stand at one place and must be lit alike.
        mesh.ComputeNormals();
        var normals = mesh.Normals.ToArray();
        for (var first = 0; first < normals.Length; first += Faces + 1)
            normals[first] = normals[first + Faces] = Vector3.Normalize(normals[first] + normals[first + Faces]);
        mesh.SetNormals(normals);
        files.Write($"{folder}/Mesh/{name}00.{Utils.BundleExtension}", mesh.Encode());
    }
}
