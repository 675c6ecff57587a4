namespace Ostrel.EngineRawLoader;

/// <summary>Finds a texture's DDS or PVR file and reads the one level that is wanted.</summary>
public sealed class RawLoaderImpl : IRawLoaderImpl
{
    public bool FileExists(string textureName) => TextureFile.Exists(textureName);

    public Task<RawTexture?> LoadTextureData(TextureLoadItem item) => Task.Run(() => Load(item));

    private static RawTexture? Load(TextureLoadItem item)
    {
        try
        {
            RawReader image;
            string path;
            if (TextureFile.Exists(item.FilePath + ".dds"))
            {
                (image, path) = (new DDSImage(), item.FilePath + ".dds");
            }
            else if (TextureFile.Exists(item.FilePath + ".pvr"))
            {
                (image, path) = (new PVRImage(), item.FilePath + ".pvr");
            }
            else
            {
                Log.Error("File not found: " + item.FilePath);
                return null;
            }

            using var reader = new BinaryReader(TextureFile.Open(path));
            image.Parse(reader);
            image.ReadDataLevel(reader, item.DesiredSize);
            return new RawTexture(Math.Min(item.DesiredSize, image.Width), image.TexFormat, image.ImageData);
        }
        catch (Exception e)
        {
            // Whatever a damaged file does to its reader: the next one is waiting.
            Log.Error($"{item.FilePath} can't be read: {e.Message}");
            return null;
        }
    }
}
