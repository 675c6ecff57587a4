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
        using var file = new NewFile(path);
        file.Stream.Write(bytes);
        file.Finish();
    }

    /// <summary>The text as UTF-8, without a byte order mark.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <summary>What the function writes, unless it throws: then the old file stays.</summary>
    /// <param name="path">The file.</param>
    /// <param name="write">Fills the new one.</param>
    /// <param name="isPassing">Nobody waits for the disk: a power cut may damage the file, and its reader makes it anew.</param>
    public static void Write(string path, Action<FileStream> write, bool isPassing = false)
    {
        using var file = new NewFile(path);
        write(file.Stream);
        file.Finish(isPassing);
    }

    /// <summary>Whether a save has failed for want of room.</summary>
    public static bool IsFull(Exception? e)
    {
        // By the number that the system gives it: here, and elsewhere.
        const int NoSpace = 28, DiskFull = unchecked((int)0x80070070);
        return e is IOException { HResult: NoSpace or DiskFull };
    }

    /// <summary>Removes what killed processes have left in a folder, once in each run.</summary>
    internal static void Tidy(string folder)
    {
        lock (_tidied)
            if (!_tidied.Add(folder))
                return;
        try
        {
            foreach (var file in new DirectoryInfo(folder).EnumerateFiles(".*.part"))
                if (IsLeft(file))
                    file.Delete();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Leftovers in {folder} stay: {e.Message}");
        }
    }

    private static bool IsLeft(FileInfo file)
    {
        try
        {
            // Between its making and its locking a file is empty.
            if (file.Length == 0 && file.LastWriteTimeUtc > DateTime.UtcNow.AddMinutes(-1))
                return false;

            // Whoever writes it holds it until it has its name; a killed process holds nothing.
            using var free = file.Open(FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <summary>A file beside the one whose place it will take: only within a folder renaming is one step.</summary>
    private sealed class NewFile : IDisposable
    {
        private readonly string _path;
        private readonly string _beside;
        private bool _isFinished;

        public NewFile(string path)
        {
            var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
            Directory.CreateDirectory(folder);
            Tidy(folder);
            _path = path;
            _beside = Path.Combine(folder, $".{Path.GetFileName(path)}.{Environment.ProcessId}-{Interlocked.Increment(ref _count)}.part");
            Stream = new(_beside, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.Delete, bufferSize: 0);
        }

        public FileStream Stream { get; }

        public void Finish(bool isPassing = false)
        {
            Stream.Flush(flushToDisk: !isPassing);
            File.Move(_beside, _path, overwrite: true);
            _isFinished = true;
        }

        public void Dispose()
        {
            Stream.Dispose();
            if (!_isFinished)
                File.Delete(_beside);
        }
    }
}
