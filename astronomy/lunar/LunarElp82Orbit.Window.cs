namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The window of exact values between which the Moon runs straight.</summary>
public sealed partial class LunarElp82Orbit
{
    /// <summary>One hour in Julian centuries: the spacing of the window.</summary>
    private const double DeltaT = 1.0 / 876600;

    /// <summary>Marks a slot of the window without a value.</summary>
    private const double Empty = -1e100;

    /// <summary>Answers for any costly function from three of its values an hour apart, which it keeps and moves along.</summary>
    /// <remarks>The first answer, and one after a jump, is exact. Moving on costs one evaluation for each hour.</remarks>
    public static void CalcInterpolatedElements(
        double t,
        double[] elem,
        int dim,
        CalcFuncDelegate culc_func,
        ref double t0,
        double[] e0,
        ref double t1,
        double[] e1,
        ref double t2,
        double[] e2)
    {
        // Also true for an empty window. What isn't a number ends here too and costs no endless search.
        if (!(Math.Abs(t - t1) <= 2 * DeltaT))
        {
            t0 = t2 = Empty;
            t1 = t;
            culc_func(t, e1);
            e1.AsSpan(0, dim).CopyTo(elem);
        }
        else if (t <= t1)
        {
            Interpolate(t, elem, dim, culc_func, -DeltaT, ref t0, e0, ref t1, e1, ref t2, e2);
        }
        else
        {
            Interpolate(t, elem, dim, culc_func, DeltaT, ref t2, e2, ref t1, e1, ref t0, e0);
        }
    }

    /// <summary>Answers on one side of the middle: "ahead" lies one <paramref name="step"/> from it, "behind" on the other side.</summary>
    private static void Interpolate(
        double t,
        double[] elem,
        int dim,
        CalcFuncDelegate function,
        double step,
        ref double ahead,
        double[] aheadValues,
        ref double middle,
        double[] middleValues,
        ref double behind,
        double[] behindValues)
    {
        if (ahead == Empty)
        {
            ahead = middle + step;
            function(ahead, aheadValues);
        }

        if (Math.Abs(t - middle) > DeltaT)
        {
            behind = middle;
            middle = ahead;
            ahead = middle + step;
            middleValues.AsSpan(0, dim).CopyTo(behindValues);
            aheadValues.AsSpan(0, dim).CopyTo(middleValues);
            function(ahead, aheadValues);
        }

        double share = (t - middle) / step;
        for (int i = 0; i < dim; i++)
        {
            elem[i] = middleValues[i] + share * (aheadValues[i] - middleValues[i]);
        }
    }
}
