/*
 * Makes a temporary folder and points `Paths.StreamingAssetsPath` into it, so that loaders read
 * what a test has written there. Files are put in by name through `Add`, directly or by way of
 * `AddPicture` and `AddMesh`, and `Dds` makes the bytes of a picture. The path is a static
 * setting, so the instance made last decides where it leads. Dispose deletes the folder with all
 * its files.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Ostrel.Tests;

/// <summary>A folder that stands for the shipped files, with small pictures and meshes.</summary>
internal sealed class ShippedFiles : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tavoro-").FullName;

    /// <summary>
    /// The shipped files lie one folder deeper, so a test can put files beside them with "../" and
    /// they are still deleted at the end.
    /// </summary>
    public ShippedFiles() => Paths.StreamingAssetsPath = Path.Combine(_folder, "shipped");

    public string PathOf(string name) => Path.Combine(Paths.StreamingAssetsPath, name);

    /// <summary>Those that somebody has forgotten to close, where the system tells it.</summary>
    public IReadOnlyList<string> Open() => !Directory.Exists("/proc/self/fd") ? [] :
        [.. new DirectoryInfo("/proc/self/fd").EnumerateFileSystemInfos().Select(handle => handle.LinkTarget ?? "")
            .Where(target => target.StartsWith(_folder, StringComparison.Ordinal))];

    public void AddPicture(string name, int size = 4) => Add(name + ".bundle", Dds(size, size));

    public void AddMesh(string name)
    {
        using var mesh = new Mesh();
        mesh.SetPositions([Vector3.Zero, Vector3.UnitY, Vector3.UnitX]);
        mesh.SetTriangles([0, 1, 2]);
        Add(name + ".bundle", mesh.Encode());
    }

    /// <summary>
    /// Makes missing folders, replaces a file of the same name and returns the full path.
    /// </summary>
    public string Add(string name, byte[] bytes)
    {
        var path = PathOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
        return path;
    }

    /// <summary>A compressed picture with all its levels; every block of a level begins with the level's number.</summary>
    public static byte[] Dds(int width, int height, string format = "DXT1", int? levels = null)
    {
        // Without a count the width decides, down to one pixel: 16 gives 5 levels.
        levels ??= BitOperations.Log2((uint)width) + 1;
        var block = format == "DXT1" ? 8 : 16;
        var file = new MemoryStream();
        // Four bytes of "DDS " and the 124 bytes of the DDS header, whose own size is its first
        // field.
        var head = new byte[128];
        "DDS "u8.CopyTo(head);
        foreach (var (at, value) in new[] { (4, 124), (12, height), (16, width), (28, levels.Value), (80, 4) })
            BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(at), value);
        System.Text.Encoding.ASCII.GetBytes(format).CopyTo(head, 84);
        file.Write(head);
        for (var level = 0; level < levels; level++)
        {
            // Sides are rounded up to whole blocks of 4 pixels. A DXT1 level of 16 pixels takes 4
            // * 4 * 8 = 128 bytes, and one of a single pixel still a whole block of 8.
            var bytes = new byte[((width >> level) + 3) / 4 * (((height >> level) + 3) / 4) * block];
            for (var i = 0; i < bytes.Length; i += block)
                bytes[i] = (byte)level;
            file.Write(bytes);
        }

        return file.ToArray();
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
