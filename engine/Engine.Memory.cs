using System.Diagnostics;

namespace Ostrel;

// When the memory of objects that nobody needs any more is looked for: never while a frame is made.
public static partial class Engine
{
    // The collector is done with so much within 2 ms, also when all of it stays.
    private const long BytesBetweenCollections = 1_000_000;

    // The runtime itself waits for the objects of old screens to double before it looks for them.
    private const long BytesToLookFor = 5_000_000;

    // More than after the last return. It lies between objects in use, where only moving them all makes it whole.
    private const long BytesToReturn = 10_000_000;

    // Seconds.
    private const double BetweenReturns = 60, BetweenQuestions = 5, BetweenNativeReturns = 10;

    // Drivers don't work on more at a time.
    private const int MostOldPictures = 64;

    // Seconds. Many old pictures take as long as a frame, which nobody sees while no hand moves.
    private const double WithoutInput = 1;

    // Where no frame is short, one in a minute may be still longer.
    private const double LongestWaitForShortFrame = 40;

    // Milliseconds. After a longer frame there is no time for it.
    private const double ShortFrame = 10;

    // Seconds, on a computer that is busy with other things. The runtime may also have done without the search that it was asked for.
    private const double LongestLookForOldOnes = 10;

    private static long _allocatedBefore;
    private static long _leastInUse = long.MaxValue;

    // While old objects are looked for beside the frames: which search was the last before, and when nobody waits for this one any more.
    private static long _searchBefore;
    private static double _searchEnds;

    private static long _heldAfterReturn;
    private static bool _holdsMuch;
    private static bool _isQuiet;

    // The first minute belongs to the start.
    private static double _nextQuestion = 60;
    private static double _nextNativeReturn = 60;
    private static double _nextFarewell = 60;

    // Since old pictures were last let go: how many the driver was given in one frame.
    private static int _oldPictures;

    /// <summary>Memory is given back while nobody watches the picture change: who keeps something only to have it at hand lets it go.</summary>
    public static event Action? GivingBackMemory;

    /// <summary>Behind every frame.</summary>
    private static void CareForMemory(bool hasJustPaused)
    {
        if (hasJustPaused || _isQuiet)
        {
            // The next panel may open at any moment where only the picture stands still.
            if (hasJustPaused)
                RenderTarget.GiveBack();
            GiveBackMemory();
            return;
        }

        CollectBetweenFrames();
        ReturnNativeMemory();
        if (Clock.Real < _nextQuestion)
            return;
        _nextQuestion = Clock.Real + BetweenQuestions;
        _holdsMuch = GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes - _heldAfterReturn > BytesToReturn;
    }

    /// <summary>
    /// Drivers that paint on the processor keep what each picture was drawn with, textures that are long gone too, until they need its place for
    /// another one. Small ones take all places while they still paint the frame.
    /// </summary>
    private static void LetOldPicturesGo()
    {
        _oldPictures = Math.Clamp(Graphics.Paintings, _oldPictures, MostOldPictures);
        Graphics.Paintings = 0;
        if (!_isQuiet && (Clock.Real < _nextFarewell || Clock.Real - Input.LastUse < WithoutInput))
            return;
        _nextFarewell = Clock.Real + BetweenNativeReturns;
        var target = RenderTarget.Take(1, 1, 0);
        Gpu.Push(target);
        for (var i = 0; i < _oldPictures; i++)
        {
            Gpu.Clear(default(Color), depth: false);
            Graphics.Begin();
        }

        Gpu.Pop();
        target.Return();
        _oldPictures = Graphics.Paintings = 0;
    }

    /// <summary>Each screen, picture and shader leaves some behind between what stays. It takes 2 to 6 ms, which a short frame has left.</summary>
    private static void ReturnNativeMemory()
    {
        var waited = Clock.Real - _nextNativeReturn;
        if (waited < 0 || (waited < LongestWaitForShortFrame && Meter.Milliseconds - Meter[FramePart.Show] > ShortFrame))
            return;
        _nextNativeReturn = Clock.Real + BetweenNativeReturns;
        NativeHeap.ReturnFreed();
    }

    /// <summary>Takes some tenths of a second, which nobody notices while the window is hidden or its picture stands still.</summary>
    internal static void GiveBackMemory()
    {
        var begin = Stopwatch.GetTimestamp();
        var held = GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes;
        Speaker.PlayAhead();
        GivingBackMemory?.Invoke();
        Mesh.GiveBack();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        NativeHeap.ReturnFreed();
        Speaker.PlayOn();
        _heldAfterReturn = GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes;
        Log.Info(FormattableString.Invariant(
            $"{(held - _heldAfterReturn) / 1e6:0} MB returned in {Stopwatch.GetElapsedTime(begin).TotalMilliseconds:0} ms"));
        _nextQuestion = Clock.Real + BetweenReturns;
        _isQuiet = _holdsMuch = false;
    }

    /// <summary>In small parts: all at once, and in the middle of a frame, it would hold up the picture.</summary>
    internal static void CollectBetweenFrames()
    {
        // What a new scene needs stays, and who waits for it sees no frames.
        if (Scenes.AreLoading)
            return;
        var allocated = GC.GetTotalAllocatedBytes();
        if (allocated - _allocatedBefore < BytesBetweenCollections || IsLookingForOldOnes() || CollectOldOnes())
            return;
        if (Meter.Milliseconds - Meter[FramePart.Show] > ShortFrame)
            return;
        _allocatedBefore = allocated;
        GC.Collect(0, GCCollectionMode.Forced, blocking: true);
    }

    /// <summary>Another collection would hold up the picture until this one is done.</summary>
    private static bool IsLookingForOldOnes() => Clock.Real < _searchEnds && GC.GetGCMemoryInfo(GCKind.Background).Index == _searchBefore;

    /// <summary>Beside the frames, as soon as there may be much to find. Answers whether it has begun.</summary>
    private static bool CollectOldOnes()
    {
        var inUse = GC.GetTotalMemory(forceFullCollection: false);
        _leastInUse = Math.Min(_leastInUse, inUse);
        if (inUse - _leastInUse < BytesToLookFor)
            return false;
        _leastInUse = inUse;
        (_searchBefore, _searchEnds) = (GC.GetGCMemoryInfo(GCKind.Background).Index, Clock.Real + LongestLookForOldOnes);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        return true;
    }
}
