using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Ends a program whose main thread hangs, as in a driver while it starts: nobody there hears of a signal or of the window's X any more.</summary>
/// <remarks>Settings are kept. To be disposed as soon as the program ends by itself: it draws no frames then.</remarks>
internal sealed partial class HangWatch : IDisposable
{
    // Longer than a frame may wait for a file that another program holds.
    private const int LongestFrameSeconds = 6;
    private const int LongestSaveMilliseconds = 2000;

    private readonly Func<bool> _isEndWanted;
    private volatile bool _isOver;

    /// <param name="isEndWanted">Asked only while the main thread hangs.</param>
    public HangWatch(Func<bool> isEndWanted)
    {
        _isEndWanted = isEndWanted;
        new Thread(Watch) { IsBackground = true, Name = "hang watch" }.Start();
    }

    public void Dispose() => _isOver = true;

    private void Watch()
    {
        var (frame, seconds) = (Clock.Frame, 0);
        while (!_isOver)
        {
            // Counted in rests: a program that was halted as a whole doesn't hang.
            Thread.Sleep(1000);
            seconds = Clock.Frame == frame ? seconds + 1 : 0;
            frame = Clock.Frame;
            if (seconds < LongestFrameSeconds || _isOver || !_isEndWanted())
                continue;
            Log.Error($"The program is ended in the midst of frame {frame}, which has taken {seconds} s");
            Task.Run(Preferences.Save).Wait(LongestSaveMilliseconds);
            Exit(1);
        }
    }

    /// <summary>At once: an end in order would wait for what hangs.</summary>
    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void Exit(int code);
}
