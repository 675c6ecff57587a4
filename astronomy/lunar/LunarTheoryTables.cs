using System.Globalization;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Reads the published series of the theory of the Moon and gives each term its place in the packed form.</summary>
internal static class LunarTheoryTables
{
    // Mean longitudes at J2000 in arcseconds: the Moon, its perigee and node, the Earth and its perihelion.
    private const double Moon = 785939.95571, Perigee = 300071.67475, Node = 450160.39816;
    private const double Earth = 361679.22059, Perihelion = 370574.42753;
    private const double HalfCircle = 648000;
    private const double RadiansPerArcsecond = Math.PI / HalfCircle;

    /// <summary>The letters of the arguments in the table of perturbations; the first stands at index 4.</summary>
    private const string ArgumentLetters = "zdslfMVEAJSUN";

    /// <summary>What the arguments of the program are at J2000, in arcseconds: the program itself knows only how they grow.</summary>
    private static readonly double[] _atJ2000 =
    [
        Moon - Earth + HalfCircle, Earth - Perihelion, Moon - Perigee, Moon - Node,
        Moon,
        Moon - Earth + HalfCircle, Earth - Perihelion, Moon - Perigee, Moon - Node,
        908103.25986, 655127.28305, Earth, 1279559.78866, 123665.34212, 180278.89694, 1130598.01841, 1095655.19575,
    ];

    public static LunarTermProgram Pack()
    {
        var packer = new LunarTermPacker();
        AddMainProblem(packer);
        AddPerturbations(packer);
        return packer.Pack();
    }

    private static void AddMainProblem(LunarTermPacker packer)
    {
        // The series were made with older constants of the motion of Moon and Sun; these corrections bring them up to date.
        const double MeanMotion = 1732559343.73604;
        const double RatioOfMotions = 0.074801329518;
        const double RatioOfAxes = 0.002571881335;
        const double DNu = 0.55604 / MeanMotion;
        const double DN = -0.06424 / MeanMotion;
        const double DGamma = -0.08066 * RadiansPerArcsecond;
        const double DE = 0.01789 * RadiansPerArcsecond;
        const double DEarthE = -0.12879 * RadiansPerArcsecond;

        Span<int> multiples = stackalloc int[LunarTermProgram.ArgumentCount];
        foreach (string line in TheoryTable.Rows("elp2000-main.txt"))
        {
            var row = new TableRow(line);
            int component = row.Integer() - 1;
            for (int i = 0; i < 4; i++)
            {
                multiples[i] = row.Integer();
            }

            double a = row.Number(), b1 = row.Number(), b2 = row.Number(), b3 = row.Number(), b4 = row.Number(), b5 = row.Number();
            bool isDistance = component == 2;
            double amplitude = (isDistance ? a * (1 - 2.0 / 3 * DNu) : a)
                + (b1 + 2 * RatioOfAxes / (3 * RatioOfMotions) * b5) * (DN - RatioOfMotions * DNu)
                + b2 * DGamma + b3 * DE + b4 * DEarthE;

            // The distance is a series of cosines, all others are sines.
            AddSine(packer, multiples, component, amplitude, isDistance ? HalfCircle / 2 : 0);
        }
    }

    private static void AddPerturbations(LunarTermPacker packer)
    {
        Span<int> multiples = stackalloc int[LunarTermProgram.ArgumentCount];
        foreach (string line in TheoryTable.Rows("elp2000-perturbations.txt"))
        {
            var row = new TableRow(line);
            int series = row.Integer();
            double amplitude = row.Number(), phaseDegrees = row.Number();
            multiples.Clear();
            while (row.HasMore)
            {
                ReadOnlySpan<char> argument = row.Word();
                multiples[4 + ArgumentLetters.IndexOf(argument[0])] = int.Parse(argument[1..], CultureInfo.InvariantCulture);
            }

            AddSine(packer, multiples, 3 * PowerOfTime(series) + (series - 1) % 3, amplitude, phaseDegrees * 3600);
        }
    }

    /// <summary>The power of time by which a series is to be multiplied.</summary>
    private static int PowerOfTime(int series) => series switch
    {
        >= 7 and <= 9 or >= 13 and <= 15 or >= 19 and <= 21 or >= 25 and <= 27 => 1,
        >= 34 => 2,
        _ => 0,
    };

    private static void AddSine(
        LunarTermPacker packer, ReadOnlySpan<int> multiples, int accumulator, double amplitude, double phaseArcseconds)
    {
        for (int i = 0; i < multiples.Length; i++)
        {
            phaseArcseconds += multiples[i] * _atJ2000[i];
        }

        (double sin, double cos) = Math.SinCos(phaseArcseconds * RadiansPerArcsecond);
        packer.Add(multiples, accumulator, amplitude * sin, amplitude * cos);
    }
}
