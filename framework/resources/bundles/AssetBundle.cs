using System.IO.Compression;
using Ostrel.EngineRawLoader;

namespace Ostrel;

/// <summary>A file with one picture or one mesh in it. The asset is named like the file.</summary>
public sealed class AssetBundle : IDisposable
{
    private readonly IDisposable _asset;

    private AssetBundle(string name, IDisposable asset) => (Name, _asset) = (name, asset);

    public string Name { get; }

    /// <summary>The asset, which lives as long as the bundle; null when it has another name or is of another kind.</summary>
    public T? Load<T>(string name) where T : class => name == Name ? _asset as T : null;

    /// <summary>Any thread. Null, and a line in the log, when the file can't be read.</summary>
    public static AssetBundle? Read(string path)
    {
        try
        {
            var name = Path.GetFileNameWithoutExtension(path);
            using var file = TextureFile.Open(path);
            var start = new byte[4];
            file.ReadExactly(start);
            file.Position = 0;
            IDisposable? asset;
            if (DDSImage.Begins(start))
            {
                asset = new DDSImage().ReadTexture(file, name);
            }
            else
            {
                // Large meshes are packed.
                using var content = start is [0x1F, 0x8B, ..] ? new GZipStream(file, CompressionMode.Decompress) : file;
                var bytes = new MemoryStream();
                content.CopyTo(bytes);
                asset = Mesh.Decode(bytes.GetBuffer().AsSpan(0, (int)bytes.Length)) ?? throw new InvalidDataException("it holds neither a picture nor a mesh");
            }

            return new AssetBundle(name, asset);
        }
        catch (Exception e)
        {
            // Whatever a damaged file does to its reader: the program goes on without it.
            AssetBundleLoader.LogError($"{path} ERROR: {e.Message}");
            return null;
        }
    }

    public void Dispose() => _asset.Dispose();
}
