using System.Globalization;
using System.Security.Cryptography;

namespace Ostrel.Content;

/// <summary>What a step's result was made from, and which files it wrote; kept on the disk to see whether it must run again.</summary>
/// <remarks>Contents count, not times: after a change of branch nothing is made anew in vain. Only files whose time or size is new are read for that.</remarks>
internal sealed class Inputs(SortedDictionary<string, Inputs.Entry> entries, List<string> outputs)
{
    public readonly record struct Entry(string Hash, long Size, long Time);

    public List<string> Outputs { get; } = outputs;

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
            entries["year"] = new Entry(DateTime.UtcNow.Year.ToString(CultureInfo.InvariantCulture), 0, 0);
        return new Inputs(entries, old?.Outputs ?? []);

        void Add(string path, string[]? but = null)
        {
            foreach (var file in Places.Files(path))
            {
                if (but != null && but.Any(own => Places.Covers(own, Path.GetRelativePath(Places.Built, file).Replace('\\', '/'))))
                    continue;
                var name = Path.GetRelativePath(Places.Root, file);
                var info = new FileInfo(file);
                var (size, time) = (info.Length, info.LastWriteTimeUtc.Ticks);
                entries[name] = old != null && old.TryGet(name, out var known) && known.Size == size && known.Time == time
                    ? known
                    : new Entry(Hash(file), size, time);
            }
        }
    }

    public bool IsSameAs(Inputs? other) =>
        other != null && Entries.Count == other.Entries.Count && Entries.All(entry => other.TryGet(entry.Key, out var its) && its.Hash == entry.Value.Hash);

    /// <summary>Whether the next look will find every file unchanged without reading it.</summary>
    public bool HasTimesOf(Inputs other) => Entries.SequenceEqual(other.Entries);

    public static Inputs? Load(string path)
    {
        if (!File.Exists(path))
            return null;
        var entries = new SortedDictionary<string, Entry>(StringComparer.Ordinal);
        var outputs = new List<string>();
        foreach (var line in File.ReadLines(path))
        {
            var parts = line.Split('\t');
            if (parts is ["wrote", var output])
                outputs.Add(output);
            else
                entries[parts[0]] = new Entry(parts[1], long.Parse(parts[2], CultureInfo.InvariantCulture), long.Parse(parts[3], CultureInfo.InvariantCulture));
        }
        return new Inputs(entries, outputs);
    }

    public void Save(string path) =>
        AtomicFile.Write(path, string.Concat(Entries.Select(e => $"{e.Key}\t{e.Value.Hash}\t{e.Value.Size}\t{e.Value.Time}\n").Concat(Outputs.Select(o => $"wrote\t{o}\n"))));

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

    private static string Hash(string file)
    {
        using var stream = File.OpenRead(file);
        return Convert.ToHexString(SHA256.HashData(stream));
    }
}
