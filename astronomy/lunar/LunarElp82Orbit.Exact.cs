using System.Runtime.CompilerServices;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The theory itself, evaluated from its packed form.</summary>
public sealed partial class LunarElp82Orbit
{
    private const double RadiansPerArcsecond = 4.84813681109536e-6;

    // Turns the distance from kilometres to au; the ratio of the theory's two distances of the Moon is in it.
    private const double A0DivAthTimesAu = 6.684587122159438e-9;

    // Rates of D, l', l and F in radians a century, then for the higher powers of time.
    private static readonly double[][] _del =
    [
        [7771.377146811759, 628.301955168488, 8328.691426955555, 8433.46615813054],
        [-2.8449351621188683e-05, -2.680534842854624e-06, 1.5702775761561094e-04, -5.93921000043237e-05],
        [3.1973462269173895e-08, 7.126761112310178e-10, 2.504111144298864e-07, -4.949947684128363e-09],
        [-1.5436467606527627e-10, 7.272205216643039e-13, -1.1863390776750345e-09, 2.021673050226763e-11],
    ];

    private const double Zeta = 8399.709113522269;

    // Mean motions of the planets from Mercury to Neptune in radians a century.
    private static readonly double[] _p =
    [
        2608.7903141574106, 1021.3285546211089, 628.3075849621554, 334.06124314922965,
        52.96909650947205, 21.329909543800007, 7.4781598567143535, 3.8133035637584562,
    ];

    // The mean longitude of the Moon in arcseconds, by powers of time.
    private static readonly double[] _w = [785939.95571, 1732559343.73604, -5.8883, 0.006604, -3.169e-05];

    /// <summary>Longitude and latitude (radians, ecliptic of date) and distance (au), <paramref name="t"/> Julian centuries after J2000.</summary>
    public static void GetElp82bSphericalCoor(double t, double[] elem)
    {
        LunarTermProgram program = LunarTermProgram.Shared;

        Span<double> lambda = stackalloc double[LunarTermProgram.ArgumentCount];
        for (int i = 0; i < 4; i++)
        {
            lambda[i] = t * (_del[0][i] + t * (_del[1][i] + t * (_del[2][i] + t * _del[3][i])));
            lambda[5 + i] = t * _del[0][i];
        }

        lambda[4] = t * Zeta;
        for (int i = 0; i < _p.Length; i++)
        {
            lambda[9 + i] = t * _p[i];
        }

        Span<double> cos_sin_lambda = stackalloc double[LunarTermProgram.AngleTableLength];
        PrepareElp82bLambdaArray(LunarTermProgram.ArgumentCount, LunarTermProgram.LargestMultiples, lambda, cos_sin_lambda);

        Span<double> accu = stackalloc double[LunarTermProgram.AccumulatorCount];
        program.Constants.CopyTo(accu);
        Span<double> stack = stackalloc double[2 * (LunarTermProgram.ArgumentCount + 1)];
        AccumulateElp82bTerms(program.Instructions, program.Coefficients, cos_sin_lambda, accu, stack);

        double longitude = accu[0] + _w[0] + t * (accu[3] + _w[1] + t * (accu[6] + _w[2] + t * (_w[3] + t * _w[4])));
        elem[0] = longitude * RadiansPerArcsecond;
        elem[1] = (accu[1] + t * (accu[4] + t * accu[7])) * RadiansPerArcsecond;
        elem[2] = (accu[2] + t * (accu[5] + t * accu[8])) * A0DivAthTimesAu;
    }

    /// <summary>Writes cosine and sine of each multiple of each argument, from 1 to its largest, followed by those of the negative multiple.</summary>
    public static void PrepareElp82bLambdaArray(
        int nr_of_lambdas, ReadOnlySpan<int> max_lambda_factor, ReadOnlySpan<double> lambda, Span<double> cos_sin_lambda)
    {
        Span<double> multiples = cos_sin_lambda;
        for (int i = 0; i < nr_of_lambdas; i++)
        {
            (double sin, double cos) = Math.SinCos(lambda[i]);
            for (int m = 1; m <= max_lambda_factor[i]; m++)
            {
                if (m > 1)
                {
                    // From the two halves of the multiple, so that errors don't add up along the row.
                    int a = 4 * (m / 2 - 1), b = 4 * ((m + 1) / 2 - 1);
                    cos = multiples[a] * multiples[b] - multiples[a + 1] * multiples[b + 1];
                    sin = multiples[a] * multiples[b + 1] + multiples[a + 1] * multiples[b];
                }

                int place = 4 * (m - 1);
                multiples[place] = multiples[place + 2] = cos;
                multiples[place + 1] = sin;
                multiples[place + 3] = -sin;
            }

            multiples = multiples[(4 * max_lambda_factor[i])..];
        }
    }

    /// <summary>Runs the term program: see <see cref="LunarTermProgram"/> for its codes.</summary>
    // A few calls a second are too few for the runtime to improve such a loop by itself.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void AccumulateElp82bTerms(
        ReadOnlySpan<byte> instructions,
        ReadOnlySpan<double> coefficients,
        ReadOnlySpan<double> cos_sin_lambda,
        Span<double> accu,
        Span<double> sp)
    {
        int top = 0, next = 0, coefficient = 0;
        double cos = sp[0] = 1, sin = sp[1] = 0;
        while (true)
        {
            int code = instructions[next++];
            if (code >= LunarTermProgram.Pop)
            {
                if (code == LunarTermProgram.End)
                {
                    return;
                }

                top -= 2;
                cos = sp[top];
                sin = sp[top + 1];
                continue;
            }

            int angle = 2 * (((code & 0x0F) << 8) | instructions[next++]);
            double stepCos = cos_sin_lambda[angle], stepSin = cos_sin_lambda[angle + 1];
            (cos, sin) = (stepCos * cos - stepSin * sin, stepCos * sin + stepSin * cos);
            top += 2;
            sp[top] = cos;
            sp[top + 1] = sin;
            for (int terms = code >> 4; terms > 0; terms--)
            {
                accu[instructions[next++]] += coefficients[coefficient] * cos + coefficients[coefficient + 1] * sin;
                coefficient += 2;
            }
        }
    }
}
