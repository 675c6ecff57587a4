using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>
/// Finds moments in which nobody notices that the program stands still for some tenths of a second: no hand moves, and neither does the picture.
/// </summary>
internal static class QuietMoment
{
    // Seconds.
    private const double WithoutInput = 1.5, BetweenLooks = 0.4;

    // Rows of the picture that are looked at, and how many of their pixels may change: a few do where stars twinkle or a clock goes on.
    private const int Rows = 40;
    private const int LeastChange = 24, FewPixels = 12;

    private static byte[] _before = [], _now = [];
    private static bool _hasLooked;
    private static double _nextLook;
    private static double _wait = BetweenLooks;

    static QuietMoment() => Engine.OnReset(Forget);

    /// <summary>Asked between the drawing of a frame and its showing. The first answer is no: it takes two pictures.</summary>
    public static bool IsNow()
    {
        if (Clock.Real - Input.LastUse < WithoutInput)
        {
            Forget();
            return false;
        }

        if (Clock.Real < _nextLook)
            return false;
        Look();
        if (_hasLooked && !HasChanged())
        {
            Forget();
            return true;
        }

        _nextLook = Clock.Real + _wait;
        // What moves by itself may do so for long, and each look holds up the picture a little.
        if (_hasLooked)
            _wait *= 2;
        _hasLooked = true;
        return false;
    }

    private static void Forget() => (_hasLooked, _nextLook, _wait) = (false, 0, BetweenLooks);

    private static unsafe void Look()
    {
        (_before, _now) = (_now, _before);
        var row = Screen.Width * 4;
        if (_now.Length != row * Rows)
            _now = new byte[row * Rows];
        Gpu.Push(null);
        fixed (byte* p = _now)
        {
            for (var i = 0; i < Rows; i++)
                Graphics.Gl.ReadPixels(0, Screen.Height * i / Rows, (uint)Screen.Width, 1, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte,
                    p + (row * i));
        }

        Gpu.Pop();
    }

    private static bool HasChanged()
    {
        if (_before.Length != _now.Length)
            return true;
        var changed = 0;
        for (var i = 0; i < _now.Length; i += 4)
        {
            if (Math.Abs(_now[i] - _before[i]) + Math.Abs(_now[i + 1] - _before[i + 1]) + Math.Abs(_now[i + 2] - _before[i + 2]) > LeastChange)
                changed++;
        }

        return changed > FewPixels;
    }
}
