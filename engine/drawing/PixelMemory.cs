namespace Ostrel;

/// <summary>Arrays for the pixels of pictures, which are needed for a few frames: until the driver has them.</summary>
/// <remarks>
/// Pictures often have the same size as those before. Without their arrays the program would hold tens of megabytes of dead pixels, since
/// what has lived for some frames is looked for rarely. Any thread.
/// </remarks>
internal static class PixelMemory
{
    // Bytes. Small arrays are left to the runtime.
    private const int SmallestKept = 64 * 1024;
    private const int MostKept = 8_500_000;
    private const int WorthLookingFor = 2_000_000;

    // Seconds. Pictures come many at a time, and then for long none.
    private const double Patience = 5;

    // The oldest first.
    private static readonly List<byte[]> _free = [];
    private static int _kept;
    private static double _lastUse;

    /// <summary>Exactly so many bytes, all of them 0.</summary>
    public static byte[] Take(int bytes)
    {
        if (bytes >= SmallestKept && Find(bytes) is { } known)
        {
            Array.Clear(known);
            return known;
        }

        return new byte[bytes];
    }

    /// <summary>Nobody may use the array any more.</summary>
    public static void Return(byte[]? pixels)
    {
        if (pixels == null || pixels.Length is < SmallestKept or > MostKept)
            return;
        lock (_free)
        {
            _free.Add(pixels);
            _kept += pixels.Length;
            _lastUse = Clock.Real;
            while (_kept > MostKept)
                RemoveAt(0);
        }
    }

    /// <summary>Once a frame: lets go of all that nobody has wanted for a while.</summary>
    public static void Tidy()
    {
        if (_kept == 0 || Clock.Real - _lastUse < Patience)
            return;
        int freed;
        lock (_free)
        {
            _free.Clear();
            (freed, _kept) = (_kept, 0);
        }

        // They have lived long: the runtime by itself would hold them for minutes.
        if (freed > WorthLookingFor && Engine.IsWatched)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    private static byte[]? Find(int bytes)
    {
        lock (_free)
        {
            var index = _free.FindLastIndex(pixels => pixels.Length == bytes);
            return index < 0 ? null : RemoveAt(index);
        }
    }

    private static byte[] RemoveAt(int index)
    {
        var pixels = _free[index];
        _free.RemoveAt(index);
        _kept -= pixels.Length;
        _lastUse = Clock.Real;
        return pixels;
    }
}
