using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>Holds on for a while to what a driver that paints on the processor frees too early.</summary>
/// <remarks>
/// Each part of a picture has a fence, in which its threads count themselves done. llvmpipe frees it as soon as all are counted, also while the last
/// one still holds the lock inside: what that thread writes then lands in memory that serves for something else, and some time later the process dies.
/// Whoever goes on to draw into something else, and so ends a part, says so here first.
/// </remarks>
internal static class PaintedParts
{
    // More than come in half a second.
    private const int Most = 2048;

    private static readonly nint[] _fences = new nint[Most];
    private static int _next;
    private static bool _isNeeded;

    /// <summary>A new context: the fences of an earlier one have ended with it.</summary>
    public static void Open(string driver)
    {
        _isNeeded = driver.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase);
        Array.Clear(_fences);
    }

    /// <summary>Ends the part that is being told, which begins to be painted, and keeps its fence.</summary>
    public static void End()
    {
        if (!_isNeeded)
            return;
        ref var fence = ref _fences[_next = (_next + 1) % Most];
        if (fence != 0)
            Graphics.Gl.DeleteSync(fence);
        fence = Graphics.Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }
}
