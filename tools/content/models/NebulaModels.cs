using System.Numerics;

namespace Ostrel.Content;

/// <summary>Makes the bodies of nebulae: their painted pictures, and the sheets on which these are shown one behind the other.</summary>
internal static class NebulaModels
{
    private const int Sheets = 32;

    /// <summary>Half of the body's depth, against 1 for half of its width.</summary>
    private const float Depth = 0.5f;

    private static readonly string[] _nebulae = ["OrionNebula", "LagoonNebula", "TrifidNebula", "DumbbellNebula", "RingNebula"];

    [Step("nebula-models", Reads = ["Search/DSO"], Writes = ["DSO/Main", "DSO/Alpha", "DSOTomography"],
        Code = ["tools/content/pictures/BlockColours.cs", "tools/content/pictures/LevelFiles.cs", "engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files)
    {
        foreach (var name in _nebulae)
        {
            using var picture = Texture.Decode(File.ReadAllBytes(files.Read($"Search/DSO/{name}.png")))!;
            var levels = new GlobePicture(picture.Width);
            var pixels = picture.Pixels().ToArray();
            for (var i = 0; i < levels.Pixels.Length; i++)
                levels.Pixels[i] = Light.Of(pixels[4 * i], pixels[(4 * i) + 1], pixels[(4 * i) + 2]);

            // The picture is seen through itself: its dark parts are clear.
            foreach (var folder in (string[])["DSO/Main", "DSO/Alpha", "DSOTomography/Main"])
                Write(files, $"{folder}/{name}", levels);
        }
        WriteGrid(files, "Grid", Sheets);
        WriteGrid(files, "GridFull", 2 * Sheets);
    }

    /// <summary>In one level, whose number isn't part of the name.</summary>
    private static void Write(StepFiles files, string name, GlobePicture picture)
    {
        LevelFiles.Write(files, name, picture, largestLod: 0);
        File.Move(files.Write($"{LodResourceLoaderHelper.CombineNameWithLOD(name, 0)}.{Utils.BundleExtension}"),
            files.Write($"{name}.{Utils.BundleExtension}"));
    }

    private static void WriteGrid(StepFiles files, string name, int count)
    {
        Vector2[] corners = [new(0, 0), new(0, 1), new(1, 0), new(1, 1)];
        var sheets = Enumerable.Range(0, count).ToList();
        using var mesh = new Mesh { Name = name };
        mesh.SetPositions([.. sheets.SelectMany(sheet => corners.Select(corner =>
            new Vector3((corner * 2) - Vector2.One, (((sheet + 0.5f) * 2 / count) - 1) * Depth)))]);
        mesh.SetUv0([.. sheets.SelectMany(_ => corners)]);
        mesh.SetTriangles([.. sheets.SelectMany(sheet => new[] { 0, 1, 2, 2, 1, 3 }.Select(corner => (4 * sheet) + corner))]);
        mesh.ComputeBounds();
        files.Write($"DSOTomography/Mesh/{name}.{Utils.BundleExtension}", mesh.Encode());
    }
}
