namespace Ostrel.Content;

/// <summary>A small instrument: soft chords that swell into one another, and plucked notes.</summary>
internal static class Music
{
    private const int Rate = 22_050;
    private const float ChordSeconds = 12;
    private const float Overlap = 5;
    private static readonly int[] _pentatonic = [0, 3, 5, 7, 10];

    /// <summary>One swelling chord after the other, each voice a little out of tune with itself, with single high notes and a long echo.</summary>
    public static byte[] Play(int[] roots, int[] chord, int seed)
    {
        var samples = new float[(int)(((roots.Length * ChordSeconds) + Overlap + 4) * Rate)];
        var random = new Random(seed);
        for (var i = 0; i < roots.Length; i++)
        {
            var start = i * ChordSeconds;
            var root = 110 * MathF.Pow(2, roots[i] / 12f);
            Swell(samples, start, root / 2, 0.10f, random);
            foreach (var note in chord)
                Swell(samples, start + (float)random.NextDouble(), root * MathF.Pow(2, note / 12f), 0.045f, random);
            for (var n = 0; n < 3; n++)
            {
                var bell = root * 4 * MathF.Pow(2, chord[random.Next(chord.Length)] % 12 / 12f);
                Strike(samples, start + 2 + (n * 3) + (float)random.NextDouble(), bell, 3, 0.02f, 0.3f);
            }
        }
        Echo(samples);
        var loudest = samples.Max(Math.Abs);
        foreach (ref var sample in samples.AsSpan())
            sample *= 0.7f / loudest;
        return SoundClip.Encode(samples, 1, Rate);
    }

    /// <param name="step">Of a pentatonic scale above 220 Hz.</param>
    /// <param name="seconds">Until it has died away.</param>
    /// <param name="brightness">0 to 1: how much of the overtones is heard.</param>
    public static byte[] Pluck(int step, float seconds, float brightness)
    {
        var samples = new float[(int)(seconds * Rate)];
        Strike(samples, 0, 220 * MathF.Pow(2, (_pentatonic[step % 5] / 12f) + (step / 5)), seconds, 0.8f, brightness);
        return SoundClip.Encode(samples, 1, Rate);
    }

    /// <summary>Soft notes, each a little after the one before, that ring on together.</summary>
    /// <param name="steps">Of a pentatonic scale above 220 Hz.</param>
    public static byte[] Ring(int[] steps, float seconds)
    {
        const float After = 0.28f;
        var samples = new float[(int)(seconds * Rate)];
        for (var i = 0; i < steps.Length; i++)
            Strike(samples, i * After, 220 * MathF.Pow(2, (_pentatonic[steps[i] % 5] / 12f) + (steps[i] / 5)), seconds - (i * After), 0.4f, 0.15f);
        return SoundClip.Encode(samples, 1, Rate);
    }

    private static void Swell(float[] samples, float start, float frequency, float volume, Random random)
    {
        const float Seconds = ChordSeconds + Overlap;
        var first = (int)(start * Rate);
        for (var part = 0; part < 3; part++)
        {
            var step = MathF.Tau * frequency * (1 + ((part - 1) * 0.0017f)) / Rate;
            var phase = (float)random.NextDouble() * MathF.Tau;
            for (var i = 0; i < (int)(Seconds * Rate) && first + i < samples.Length; i++)
            {
                var envelope = MathF.Sin(MathF.PI * i / (Seconds * Rate));
                var angle = phase + (step * i);
                samples[first + i] += volume / 3 * envelope * envelope * (MathF.Sin(angle) + (0.25f * MathF.Sin(2 * angle)) + (0.08f * MathF.Sin(3 * angle)));
            }
        }
    }

    private static void Strike(float[] samples, float start, float frequency, float seconds, float volume, float brightness)
    {
        var (first, length) = ((int)(start * Rate), (int)(seconds * Rate));
        for (var i = 0; i < length && first + i < samples.Length; i++)
        {
            var (time, angle) = ((float)i / length, MathF.Tau * frequency * i / Rate);
            // A few milliseconds of rise and a last stretch to silence, so that nothing cracks.
            var envelope = Math.Min(1, i / (0.004f * Rate)) * MathF.Exp(-5 * time) * Math.Min(1, (1 - time) * 8);
            samples[first + i] += volume * envelope * (MathF.Sin(angle) + (brightness * MathF.Exp(-8 * time) * MathF.Sin(2.76f * angle))) / (1 + brightness);
        }
    }

    private static void Echo(float[] samples)
    {
        foreach (var (seconds, share) in ((float, float)[])[(0.311f, 0.35f), (0.437f, 0.3f), (0.593f, 0.25f)])
        {
            var delay = (int)(seconds * Rate);
            for (var i = delay; i < samples.Length; i++)
                samples[i] += share * samples[i - delay];
        }
    }
}
