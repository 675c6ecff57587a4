namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The terms of the theory of the Moon, packed so that terms whose angles begin alike share the sums of these angles.</summary>
/// <remarks>
/// The program is a string of bytes. Two bytes push an angle: their low 12 bits number an entry of the table of multiples,
/// which is added to the angle on top of the stack; the high 4 bits say how many terms have the new angle, and for each of
/// them the number of its accumulator follows. <see cref="Pop"/> takes an angle from the stack. The accumulators are those
/// of longitude, latitude (arcseconds) and distance (km), first the plain ones, then those to be multiplied by the time and
/// by its square. Each term takes the next pair of coefficients: of the cosine and of the sine.
/// </remarks>
/// <param name="Constants">What the accumulators start with: the terms without an angle.</param>
internal sealed record LunarTermProgram(byte[] Instructions, double[] Coefficients, double[] Constants)
{
    public const int ArgumentCount = 17;
    public const int AccumulatorCount = 9;

    /// <summary>Cosine and sine of each multiple of each argument, positive and negative.</summary>
    public const int AngleTableLength = 4 * 303;

    public const byte Pop = 254;
    public const byte End = 255;

    private static readonly Lazy<LunarTermProgram> _shared = new(LunarTheoryTables.Pack);

    /// <summary>
    /// The largest multiple of each argument that the terms use: D, l', l and F with all powers of time, zeta, the first
    /// four again with constant rates, the planets from Mercury to Neptune.
    /// </summary>
    public static ReadOnlySpan<int> LargestMultiples => [10, 6, 8, 6, 2, 8, 4, 6, 5, 17, 61, 65, 71, 14, 12, 4, 4];

    /// <summary>Packed when the Moon is first asked for.</summary>
    public static LunarTermProgram Shared => _shared.Value;
}
