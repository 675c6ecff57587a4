using System.Text;

namespace Ostrel;

/// <summary>Writes files that are whole at any moment: the old one or the new one, also when the process is killed on the way.</summary>
/// <remarks>Usable from any thread and from several processes at once; the last to finish wins.</remarks>
public static class AtomicFile
{
    private static readonly HashSet<string> _tidied = [];
    private static int _count;

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        var beside = Beside(path);
        try
        {
            using (var file = new FileStream(beside, FileMode.CreateNew, FileAccess.Write, FileShare.None, bufferSize: 0))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>The text as UTF-8, without a byte order mark.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <summary>A new name in the same folder: only there renaming is one step.</summary>
    private static string Beside(string path)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        lock (_tidied)
            if (_tidied.Add(folder))
                RemoveLeftovers(folder);
        return Path.Combine(folder, $".{Path.GetFileName(path)}.{Environment.ProcessId}-{Interlocked.Increment(ref _count)}.part");
    }

    /// <summary>What killed processes left behind. Younger files may belong to a process that is still writing.</summary>
    private static void RemoveLeftovers(string folder)
    {
        var longAgo = DateTime.UtcNow.AddHours(-1);
        try
        {
            foreach (var file in Directory.EnumerateFiles(folder, ".*.part"))
                if (File.GetLastWriteTimeUtc(file) < longAgo)
                    File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Leftovers in {folder} stay: {e.Message}");
        }
    }
}
