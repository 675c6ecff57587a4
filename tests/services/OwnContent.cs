namespace Ostrel.Tests;

/// <summary>Shipped files of a test's own in place of the program's.</summary>
internal sealed class OwnContent : IDisposable
{
    private readonly string _before = Paths.StreamingAssetsPath;

    public OwnContent() => Paths.StreamingAssetsPath = Directory.CreateTempSubdirectory("content").FullName;

    public void Write(string file, string text) => Utils.WriteAllTextSafe(Path.Combine(Paths.StreamingAssetsPath, file), text);

    public void Dispose()
    {
        Directory.Delete(Paths.StreamingAssetsPath, recursive: true);
        Paths.StreamingAssetsPath = _before;
    }
}
