using System.Globalization;
using System.Text;

namespace Ostrel;

/// <summary>The program's log on the disk: "log.txt", and what came before it in "log.old.txt". Usable from any thread.</summary>
/// <remarks>
/// Lines reach the disk within a second, errors before the call returns. A disk that is full or can't be written is tried again each second and holds nobody
/// up meanwhile. Several programs may write to the same file. A line that comes again and again is written once, and then counted.
/// </remarks>
internal sealed class LogFile : IDisposable
{
    public const string Name = "log.txt";
    public const string OldName = "log.old.txt";

    /// <summary>Neither of the two files grows larger.</summary>
    public const int MostBytes = 1_000_000;

    // What waits always fits into a new file: a character takes three bytes at most.
    private const int MostWaiting = MostBytes / 4;
    private const int MostCharacters = MostWaiting / 10;

    private const int RestMilliseconds = 1000;
    private const int CountMilliseconds = 60_000;

    // Another program holds the file only while it writes a few lines, but may have to wait for a processor meanwhile.
    // At the end nothing is held up by waiting longer: a few seconds.
    private const int Tries = 20;
    private const int LastTries = 4000;

    // The systems' numbers for a file that another program holds.
    private const int SharingViolation = 32;
    private const int WouldBlock = 11;

    private readonly Lock _lines = new();
    private readonly Lock _disk = new();
    private readonly StringBuilder _waiting = new();
    private readonly Dictionary<(LogLevel, string), Series> _series = [];
    private readonly Timer _timer;
    private string? _folder;
    private bool _isTimerSet;
    private bool _isCut;
    private volatile bool _isFailing;
    private volatile bool _isEnded;

    public LogFile() => _timer = new Timer(_ => Flush());

    /// <summary>Lines wait until it is known.</summary>
    public string? Folder
    {
        get => _folder;
        set
        {
            _folder = value;
            Save();
        }
    }

    public void Write(LogLevel level, string line, string stack)
    {
        lock (_lines)
        {
            if (!_isTimerSet && !_isEnded)
                _isTimerSet = _timer.Change(RestMilliseconds, Timeout.Infinite);
            var now = Environment.TickCount64;
            if (_series.TryGetValue((level, line), out var series))
            {
                (series.Last, series.Count) = (now, series.Count + 1);
                return;
            }

            _series[(level, line)] = new Series { Last = now, Told = now };
            Add(level, stack.Length == 0 ? line : line + Environment.NewLine + stack);
        }

        if ((level == LogLevel.Error && !_isFailing) || _isEnded)
            Save();
    }

    /// <summary>Lines that come later are written at once.</summary>
    public void Dispose()
    {
        _isEnded = true;
        Flush();
        _timer.Dispose();
    }

    private void Flush()
    {
        lock (_lines)
        {
            var now = Environment.TickCount64;
            foreach (var ((level, line), series) in _series)
            {
                var isOver = _isEnded || now - series.Last >= RestMilliseconds;
                if (series.Count > 0 && (isOver || now - series.Told >= CountMilliseconds))
                {
                    Add(level, $"{series.Count} times more: {line}");
                    (series.Count, series.Told) = (0, now);
                }

                if (isOver)
                    _series.Remove((level, line));
            }
        }

        Save();
        lock (_lines)
            _isTimerSet = !_isEnded && (_series.Count > 0 || _waiting.Length > 0) && _timer.Change(RestMilliseconds, Timeout.Infinite);
    }

    private void Add(LogLevel level, string text)
    {
        if (_waiting.Length > MostWaiting - MostCharacters - 100)
        {
            if (!_isCut)
                _waiting.AppendLine("Lines are missing here.");
            _isCut = true;
            return;
        }

        _waiting.Append(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss.fff} {level,-7} ");
        _waiting.Append(text, 0, Math.Min(text.Length, MostCharacters)).AppendLine();
    }

    private void Save()
    {
        lock (_disk)
        {
            if (_folder == null)
                return;
            string text;
            lock (_lines)
                text = _waiting.ToString();
            if (text.Length == 0)
                return;
            try
            {
                Append(_folder, Encoding.UTF8.GetBytes(text), _isEnded ? LastTries : Tries);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // There is nowhere to tell it. The text waits for the next second.
                _isFailing = true;
                return;
            }

            _isFailing = false;
            lock (_lines)
            {
                _waiting.Remove(0, text.Length);
                _isCut = false;
            }
        }
    }

    private static void Append(string folder, byte[] bytes, int tries)
    {
        var path = Path.Combine(folder, Name);
        while (true)
        {
            using var file = Open(path, tries);
            if (file.Length + bytes.Length <= MostBytes)
            {
                WriteWhole(file, bytes);
                return;
            }

            // Others who wait for the old file see by the new one that they hold the wrong one. They may also be quicker with the new one, and fill it.
            File.Move(path, Path.Combine(folder, OldName), overwrite: true);
        }
    }

    private static FileStream Open(string path, int tries)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                var file = OpenAlone(path);
                if (new FileInfo(path) is { Exists: true } current && current.Length == file.Length)
                    return file;

                // Another program has put it aside meanwhile.
                file.Dispose();
                if (attempt >= tries)
                    throw new IOException($"{path} changes again and again");
            }
            catch (IOException e) when (attempt < tries && IsHeld(e))
            {
                Thread.Sleep(attempt < Tries ? 0 : 1);
            }
        }
    }

    /// <summary>Whether another program has the file open. It may have been put aside by the time this is asked, so the file itself can't tell.</summary>
    private static bool IsHeld(IOException error) => (error.HResult & 0xFFFF) == (OperatingSystem.IsWindows() ? SharingViolation : WouldBlock);

    /// <summary>No other program writes meanwhile, and the file may still be renamed.</summary>
    private static FileStream OpenAlone(string path) =>
        new(path, FileMode.OpenOrCreate, FileAccess.Write, OperatingSystem.IsWindows() ? FileShare.Delete : FileShare.None, bufferSize: 0);

    private static void WriteWhole(FileStream file, byte[] bytes)
    {
        var end = file.Seek(0, SeekOrigin.End);
        try
        {
            file.Write(bytes);
        }
        catch (IOException)
        {
            // A disk that is full took only a part.
            file.SetLength(end);
            throw;
        }
    }

    private sealed class Series
    {
        public long Last { get; set; }
        public long Told { get; set; }
        public int Count { get; set; }
    }
}
