namespace Ostrel.Content;

/// <summary>What a step may touch: the inputs it has named, and new files that take their place when the whole step is done.</summary>
public sealed class StepFiles
{
    private readonly StepAttribute _step;
    private readonly string _made;

    internal StepFiles(StepAttribute step, string made)
    {
        _step = step;
        _made = made;
    }

    /// <summary>The full path of a file or folder of the content.</summary>
    public string Read(string path)
    {
        Check(path, _step.Reads, "reads");
        return Places.Find(path) ?? throw new FileNotFoundException($"\"{path}\" is neither shipped nor built");
    }

    /// <summary>The folder of an installed package.</summary>
    public string Package(string name)
    {
        if (!_step.Packages.Contains(name) && !_step.Packages.Contains(Packages.All))
            throw new InvalidOperationException($"Step \"{_step.Name}\" doesn't name the package {name}");
        return Packages.Folder(name);
    }

    /// <summary>Where to write a file of the built content; its folder exists.</summary>
    public string Write(string path)
    {
        Check(path, _step.Writes, "writes");
        var full = Path.Combine(_made, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        return full;
    }

    public void Write(string path, ReadOnlySpan<byte> bytes) => File.WriteAllBytes(Write(path), bytes);

    private void Check(string path, string[] named, string does)
    {
        if (!named.Any(name => Places.Covers(name, path)))
            throw new InvalidOperationException($"Step \"{_step.Name}\" doesn't name \"{path}\" among what it {does}");
    }
}
