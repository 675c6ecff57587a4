using System.Globalization;
using System.Security.Cryptography;

namespace Ostrel.Content;

/// <summary>What a step's result was made from, and which files it wrote; kept on the disk to see whether it must run again.</summary>
/// <remarks>Contents count, not times: after a change of branch nothing is made anew in vain. Only files whose time or size is new are read for that.</remarks>
internal sealed class Inputs(SortedDictionary<string, Inputs.Entry> entries, SortedDictionary<string, Inputs.Entry> outputs)
{
    public readonly record struct Entry(string Hash, long Size, long Time);

    /// <summary>By their path below the built content.</summary>
    public SortedDictionary<string, Entry> Outputs { get; } = outputs;

    /// <summary>How everything that the step depends on looks now; unchanged files keep the hash of the old record.</summary>
    public static Inputs Now(StepAttribute step, Inputs? old)
    {
        var entries = new SortedDictionary<string, Entry>(StringComparer.Ordinal);
        foreach (var read in step.Reads)
        {
            Add(Path.Combine(Places.Shipped, read));
            // What the step itself writes into a folder that it reads is no input.
            Add(Path.Combine(Places.Built, read), step.Writes);
        }
        foreach (var code in step.Code.Append(OwnCode(step)))
            Add(Path.Combine(Places.Root, code));
        foreach (var package in step.Packages)
            entries["package " + package] = new Entry(Packages.Fingerprint(package), 0, 0);
        if (step.EachYear)
            entries["year"] = new Entry(Places.Today.Year.ToString(CultureInfo.InvariantCulture), 0, 0);
        return new Inputs(entries, old == null ? new(StringComparer.Ordinal) : new(old.Outputs, StringComparer.Ordinal));

        void Add(string path, string[]? but = null)
        {
            foreach (var file in Places.Files(path))
            {
                if (but != null && but.Any(own => Places.Covers(own, Path.GetRelativePath(Places.Built, file).Replace('\\', '/'))))
                    continue;
                var name = Path.GetRelativePath(Places.Root, file);
                entries[name] = Look(file, old != null && old.TryGet(name, out var known) ? known : default);
            }
        }
    }

    public bool IsSameAs(Inputs? other) =>
        other != null && Entries.Count == other.Entries.Count && Entries.All(entry => other.TryGet(entry.Key, out var its) && its.Hash == entry.Value.Hash);

    /// <summary>Whether all that the step wrote is still there as it was: a damaged file is made anew.</summary>
    public bool HasWhatItWrote()
    {
        foreach (var (name, known) in Outputs.ToList())
        {
            var file = Path.Combine(Places.Built, name);
            if (!File.Exists(file))
                return false;
            var now = Outputs[name] = Look(file, known);
            if (known.Hash != null && known.Hash != now.Hash)
                return false;
        }

        return true;
    }

    /// <summary>Remembers what the step has written now.</summary>
    public void SetOutputs(IEnumerable<string> names)
    {
        Outputs.Clear();
        foreach (var name in names)
            Outputs[name] = Look(Path.Combine(Places.Built, name), default);
    }

    /// <summary>Whether the next look will find every file unchanged without reading it.</summary>
    public bool HasTimesOf(Inputs other) => Entries.SequenceEqual(other.Entries) && Outputs.SequenceEqual(other.Outputs);

    public static Inputs? Load(string path)
    {
        if (!File.Exists(path))
            return null;
        var entries = new SortedDictionary<string, Entry>(StringComparer.Ordinal);
        var outputs = new SortedDictionary<string, Entry>(StringComparer.Ordinal);
        foreach (var line in File.ReadLines(path))
        {
            var parts = line.Split('\t');
            if (parts is ["wrote", var unhashed])
            {
                outputs[unhashed] = default;
                continue;
            }

            var entry = new Entry(parts[^3], long.Parse(parts[^2], CultureInfo.InvariantCulture), long.Parse(parts[^1], CultureInfo.InvariantCulture));
            (parts.Length == 5 ? outputs : entries)[parts[^4]] = entry;
        }

        return new Inputs(entries, outputs);
    }

    public void Save(string path) =>
        AtomicFile.Write(path, string.Concat(Entries.Select(Line).Concat(Outputs.Select(output => "wrote\t" + Line(output)))));

    private static string Line(KeyValuePair<string, Entry> file) => $"{file.Key}\t{file.Value.Hash}\t{file.Value.Size}\t{file.Value.Time}\n";

    private SortedDictionary<string, Entry> Entries { get; } = entries;

    private bool TryGet(string name, out Entry entry) => Entries.TryGetValue(name, out entry);

    /// <summary>The step's file, or its folder when that is more than the common one.</summary>
    private static string OwnCode(StepAttribute step)
    {
        const string Tool = "tools/content/";
        var path = step.SourceFile.Replace('\\', '/');
        var inTool = path[(path.LastIndexOf(Tool, StringComparison.Ordinal) + Tool.Length)..];
        var slash = inTool.IndexOf('/');
        return Tool + (slash < 0 ? inTool : inTool[..slash]);
    }

    /// <summary>How a file looks now. Only one whose time or size is new is read for that.</summary>
    private static Entry Look(string file, Entry known)
    {
        var info = new FileInfo(file);
        var (size, time) = (info.Length, info.LastWriteTimeUtc.Ticks);
        return known.Size == size && known.Time == time && known.Hash != null ? known : new Entry(Hash(file), size, time);
    }

    private static string Hash(string file)
    {
        using var stream = File.OpenRead(file);
        return Convert.ToHexString(SHA256.HashData(stream));
    }
}
