using System.Numerics;

namespace Ostrel;

/// <summary>Small functions that are needed everywhere: wrapping angles, limits, steps towards a target, interpolation.</summary>
/// <remarks>
/// Longitude and latitude, points and tangents are in MathEx.Space.cs,
/// the way to the screen and back in MathEx.Screen.cs. Nothing here allocates unless it returns a list.
/// </remarks>
public static partial class MathEx
{
    public const double Deg2Rad = 0.017453292519943295;
    public const double Rad2Deg = 57.29577951308232;

    /// <summary>Evenly from -1 to 1.</summary>
    public static float SRandomValue => (2 * RandomSource.Value) - 1;

    /// <summary>What is left of a after whole steps of b: never negative, always below b.</summary>
    public static double Remainder(double a, double b)
    {
        var rest = a % b;
        if (rest >= 0)
        {
            return Math.Abs(rest);
        }

        // A hair below a whole step the sum rounds up to the step itself.
        rest += b;
        return rest >= b ? 0 : rest;
    }

    /// <inheritdoc cref="Remainder(double, double)"/>
    public static int Remainder(int a, int b)
    {
        var rest = a % b;
        return rest < 0 ? rest + b : rest;
    }

    /// <summary>An angle from 0 up to a full turn, in radians.</summary>
    public static double CircleRemainder(double a) => Remainder(a, 2 * Math.PI);

    public static double CircleRemainder(double a, double period) => Remainder(a, period);

    public static float CircleRemainder(float a) => CircleRemainder(a, MathF.Tau);

    public static float CircleRemainder(float a, float period)
    {
        var rest = a % period;
        if (rest >= 0)
        {
            return MathF.Abs(rest);
        }

        rest += period;
        return rest >= period ? 0 : rest;
    }

    /// <summary>The same angle above -π and up to π.</summary>
    public static double ToPI(double x)
    {
        var angle = CircleRemainder(x);
        return angle > Math.PI ? angle - (2 * Math.PI) : angle;
    }

    public static float Square(float value) => value * value;

    /// <summary>0 up to the first bound, 1 from the second on, and between them without a corner.</summary>
    public static float Smooth(float from, float to, float value)
    {
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - (2 * t));
    }

    public static double Clamp(double x, double minValue, double maxValue) => Math.Min(Math.Max(x, minValue), maxValue);

    public static double Clamp01(double x) => Clamp(x, 0, 1);

    /// <summary>A limit that gives way like rubber: the further beyond min or max, the less it moves, and never beyond min2 and max2.</summary>
    public static double ClampRubber(double val, double min, double max, double min2, double max2)
    {
        var limit = Clamp(val, min, max);
        if (limit == val)
        {
            return val;
        }

        if (limit == 0)
        {
            // Overshoot counts in parts of the limit: here there is none to give.
            return Clamp(0, min2, max2);
        }

        var excess = (val / limit) - 1;
        return Clamp(limit * (1 + (excess / (Math.Abs(excess) + 1))), min2, max2);
    }

    /// <summary>One step towards the target, not past it. True when it was there already before the step.</summary>
    public static bool GoTo(ref double value, double target, double speed)
    {
        if (value == target)
        {
            return true;
        }

        value = target > value ? Math.Min(value + speed, target) : Math.Max(value - speed, target);
        return false;
    }

    /// <inheritdoc cref="GoTo(ref double, double, double)"/>
    public static bool GoTo(ref float value, float target, float speed)
    {
        if (value == target)
        {
            return true;
        }

        value = target > value ? MathF.Min(value + speed, target) : MathF.Max(value - speed, target);
        return false;
    }

    /// <summary>A step in proportion to what is left, but never less than from <paramref name="minval"/> away.</summary>
    public static bool GoToAdvanced(ref float value, float target, float speed, float minval) =>
        GoTo(ref value, target, MathF.Max(MathF.Abs(value - target), minval) * speed);

    /// <summary>A step by the vector <paramref name="speed"/>, or onto the target when that is no farther. True when it has arrived.</summary>
    public static bool GoTo(ref Vector3 value, Vector3 target, Vector3 speed)
    {
        var arrives = (target - value).Length() <= speed.Length();
        value = arrives ? target : value + speed;
        return arrives;
    }

    /// <summary>A step of this length through red, green, blue and alpha. True when it has arrived.</summary>
    public static bool GoTo(ref Color value, Color target, float step)
    {
        var way = new Vector4(target.R - value.R, target.G - value.G, target.B - value.B, target.A - value.A);
        var length = way.Length();
        if (step >= length)
        {
            value = target;
            return true;
        }

        way *= step / length;
        value = new(value.R + way.X, value.G + way.Y, value.B + way.Z, value.A + way.W);
        return false;
    }

    /// <summary>The value limited to the old range and mapped onto the new one.</summary>
    public static double RemapToRange(double val, double oldMin, double oldMax, double min, double max) =>
        min + ((Clamp(val, oldMin, oldMax) - oldMin) / (oldMax - oldMin) * (max - min));

    /// <inheritdoc cref="RemapToRange(double, double, double, double, double)"/>
    public static float RemapToRange(float val, float oldMin, float oldMax, float min, float max) =>
        min + ((MathF.Min(MathF.Max(val, oldMin), oldMax) - oldMin) / (oldMax - oldMin) * (max - min));

    /// <summary>The height of a line through points with ascending <paramref name="xs"/>; level beyond its ends.</summary>
    public static float Interpolate(float val, ReadOnlySpan<float> xs, ReadOnlySpan<float> ys)
    {
        if (val <= xs[0])
        {
            return ys[0];
        }

        for (var i = 0; i + 1 < xs.Length; i++)
        {
            if (xs[i + 1] >= val)
            {
                return ys[i] + ((val - xs[i]) / (xs[i + 1] - xs[i]) * (ys[i + 1] - ys[i]));
            }
        }

        return ys[^1];
    }

    /// <summary>Cubic at time t of a way of that duration, from x0 with the slope s0 to x1 with the slope s1.</summary>
    public static double Spline(double x0, double x1, double s0, double s1, double duration, double t) =>
        x0 + (s0 * t)
        + (t * t * ((3 * (x1 - x0) / (duration * duration)) - (s1 / duration) - (2 * s0 / duration)))
        + (t * t * t * (((s0 + s1) / (duration * duration)) + (2 * (x0 - x1) / (duration * duration * duration))));

    /// <summary>Quadratic Bézier curve; t is limited to 0 to 1.</summary>
    public static double RemapQuadratic01(double t, double a, double b, double c)
    {
        var u = Clamp01(t);
        var p = a + ((b - a) * u);
        var q = b + ((c - b) * u);
        return p + ((q - p) * u);
    }

    /// <summary>Cubic Bézier curve; t is limited to 0 to 1.</summary>
    public static double RemapCubic01(double t, double a, double b, double c, double d)
    {
        var p = RemapQuadratic01(t, a, b, c);
        return p + ((RemapQuadratic01(t, b, c, d) - p) * Clamp01(t));
    }
}
