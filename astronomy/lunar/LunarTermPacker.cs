namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Makes a <see cref="LunarTermProgram"/> of single terms: a tree of angles, written down branch by branch.</summary>
internal sealed class LunarTermPacker
{
    /// <summary>The order in which the arguments of a term are added up. This one shares most angles; a poor one costs half as much again.</summary>
    private static readonly int[] _argumentOrder = [5, 11, 10, 4, 7, 12, 0, 9, 6, 2, 3, 13, 14, 15, 16, 8, 1];

    private readonly Angle _root = new(0);
    private readonly Dictionary<int, Angle> _angles = new(22_000);
    private readonly int[] _firstEntries = new int[LunarTermProgram.ArgumentCount];

    public LunarTermPacker()
    {
        for (int i = 1; i < _firstEntries.Length; i++)
        {
            _firstEntries[i] = _firstEntries[i - 1] + 2 * LunarTermProgram.LargestMultiples[i - 1];
        }
    }

    /// <summary>Adds cosine * cos(angle) + sine * sin(angle); the angle is the sum of the multiples of the arguments.</summary>
    public void Add(ReadOnlySpan<int> multiples, int accumulator, double cosine, double sine)
    {
        Angle angle = _root;
        int sign = 0;
        foreach (int argument in _argumentOrder)
        {
            int multiple = multiples[argument];
            if (multiple == 0)
            {
                continue;
            }

            // An angle and its opposite share a place: the first multiple is always positive.
            sign = sign == 0 ? Math.Sign(multiple) : sign;
            multiple *= sign;
            int entry = _firstEntries[argument] + 2 * (Math.Abs(multiple) - 1) + (multiple < 0 ? 1 : 0);
            angle = Next(angle, entry);
        }

        angle.Add(accumulator, cosine, sign * sine);
    }

    public LunarTermProgram Pack()
    {
        var instructions = new List<byte>(130_000);
        var coefficients = new List<double>(76_000);
        Write(_root, instructions, coefficients);
        instructions.Add(LunarTermProgram.End);

        double[] constants = new double[LunarTermProgram.AccumulatorCount];
        for (Term? term = _root.Terms; term != null; term = term.Next)
        {
            constants[term.Accumulator] = term.Cosine;
        }

        return new LunarTermProgram([.. instructions], [.. coefficients], constants);
    }

    private static void Write(Angle parent, List<byte> instructions, List<double> coefficients)
    {
        for (Angle? angle = parent.FirstChild; angle != null; angle = angle.NextSibling)
        {
            int push = instructions.Count;
            instructions.Add((byte)(angle.Entry >> 8));
            instructions.Add((byte)angle.Entry);
            for (Term? term = angle.Terms; term != null; term = term.Next)
            {
                instructions[push] += 1 << 4;
                instructions.Add((byte)term.Accumulator);
                coefficients.Add(term.Cosine);
                coefficients.Add(term.Sine);
            }

            Write(angle, instructions, coefficients);
            instructions.Add(LunarTermProgram.Pop);
        }
    }

    private Angle Next(Angle parent, int entry)
    {
        // Entries need 10 bits.
        int key = (parent.Number << 10) | entry;
        if (!_angles.TryGetValue(key, out Angle? angle))
        {
            angle = new Angle(_angles.Count + 1) { Entry = entry, NextSibling = parent.FirstChild };
            parent.FirstChild = angle;
            _angles.Add(key, angle);
        }

        return angle;
    }

    /// <summary>The sum of its entry of the table of multiples and of its parent's angle.</summary>
    private sealed class Angle(int number)
    {
        public int Number { get; } = number;

        public int Entry { get; init; }

        public Angle? FirstChild { get; set; }

        public Angle? NextSibling { get; init; }

        public Term? Terms { get; private set; }

        public void Add(int accumulator, double cosine, double sine)
        {
            Term? term = Terms;
            while (term != null && term.Accumulator != accumulator)
            {
                term = term.Next;
            }

            term ??= Terms = new Term(accumulator, Terms);
            term.Cosine += cosine;
            term.Sine += sine;
        }
    }

    private sealed class Term(int accumulator, Term? next)
    {
        public int Accumulator { get; } = accumulator;

        public Term? Next { get; } = next;

        public double Cosine { get; set; }

        public double Sine { get; set; }
    }
}
