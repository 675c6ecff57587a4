namespace Ostrel;

/// <summary>A file that is the user's alone: settings, reminders, favourites. Nothing in it gets lost, also when several programs change it.</summary>
/// <remarks>
/// What wasn't read whole is never written over. A damaged file is put aside as "NAME.damaged", the next one as "NAME.damaged-2",
/// and one that can't be read stays untouched.
/// Usable from any thread.
/// </remarks>
/// <param name="path">Where it is.</param>
/// <param name="decode">Whatever it throws means that the file is damaged.</param>
/// <param name="encode">Makes what <paramref name="decode"/> reads.</param>
public sealed class UserFile<T>(string path, Func<byte[], T> decode, Func<T, byte[]> encode) where T : class
{
    private const int LongestWaitMilliseconds = 5000;

    // By the number that the system gives it.
    private const int ReadOnlyDisk = 30;

    private bool _isHeld;
    private bool _isFailing;

    // That of the last change.
    private Exception? _failure;
    private bool _isTold;

    /// <summary>Null when there is none that could be read; the log says why.</summary>
    public T? Read()
    {
        try
        {
            return ReadOrPutAside();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Tell($"{path} can't be read, so it stays as it is: {e.Message}");
            return null;
        }
    }

    /// <summary>Reads, changes and writes the file as one step for all programs. False when it stays as it was; the log says why.</summary>
    /// <param name="change">Gets what stands in the file, or null when there is none or a damaged one, and returns what shall stand there.</param>
    public bool Change(Func<T?, T> change)
    {
        try
        {
            using var turn = WaitForTurn();
            AtomicFile.Write(path, encode(change(ReadOrPutAside())));
            _isFailing = false;
            // The next one is news again.
            if (_failure != null && Folders.Failure == _failure)
                Folders.Failure = null;
            _failure = null;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _failure ??= e;
            Folders.Failure ??= _failure;
            Tell($"{path} wasn't saved: {e.Message}");
            return false;
        }
    }

    private T? ReadOrPutAside()
    {
        byte[] bytes;
        try
        {
            bytes = File.ReadAllBytes(path);
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }

        try
        {
            return decode(bytes);
        }
        catch (Exception e)
        {
            Log.Tell($"{path} is damaged and was put aside as {Path.GetFileName(PutAside())}: {e.Message}", LogLevel.Error);
            return null;
        }
    }

    /// <summary>A person may still mend it, and those that were damaged before.</summary>
    private string PutAside()
    {
        for (var number = 1; ; number++)
        {
            var place = number == 1 ? path + ".damaged" : $"{path}.damaged-{number}";
            try
            {
                File.Move(path, place);
                return place;
            }
            catch (IOException) when (Path.Exists(place))
            {
                // The next number may be free.
            }
        }
    }

    /// <summary>The file itself changes its identity with each writing, so another one is locked. It stays: removing it would let two in.</summary>
    private FileStream WaitForTurn()
    {
        var folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        var gate = Path.Combine(folder, $".{Path.GetFileName(path)}.lock");
        // Whoever has held it so long won't let go of it now: the program's end doesn't wait once more.
        for (var end = Environment.TickCount64 + (_isHeld ? 0 : LongestWaitMilliseconds); ; Thread.Sleep(1))
        {
            try
            {
                var turn = new FileStream(gate, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
                _isHeld = false;
                return turn;
            }
            catch (IOException e) when (e.HResult != ReadOnlyDisk && File.Exists(gate))
            {
                // Another program is at it.
                _isHeld = Environment.TickCount64 >= end;
                if (_isHeld)
                    throw;
            }
        }
    }

    // What is tried again and again is logged once, and the terminal hears of each file once only. The reason may name another file each time.
    private void Tell(string line)
    {
        if (_isFailing)
            return;
        _isFailing = true;
        if (_isTold)
            Log.Error(line);
        else
            Log.Tell(line, LogLevel.Error);
        _isTold = true;
    }
}
