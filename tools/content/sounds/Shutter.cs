namespace Ostrel.Content;

/// <summary>The sound of a camera: a mirror that goes up and comes down again.</summary>
internal static class Shutter
{
    private const int Rate = 22_050;
    private const float Seconds = 0.18f;

    public static byte[] Click()
    {
        var samples = new float[(int)(Seconds * Rate)];
        var random = new Random(1);
        Knock(samples, 0, 0.5f, random);
        Knock(samples, 0.075f, 0.35f, random);
        return SoundClip.Encode(samples, 1, Rate);
    }

    /// <summary>Noise that dies away at once over a short dull tone.</summary>
    private static void Knock(float[] samples, float start, float volume, Random random)
    {
        const float NoiseDecay = 260, ToneDecay = 70, Frequency = 190;
        var (first, smooth) = ((int)(start * Rate), 0f);
        for (var i = first; i < samples.Length; i++)
        {
            var time = (float)(i - first) / Rate;
            smooth += 0.5f * (((float)random.NextDouble() * 2) - 1 - smooth);
            var fadeOut = Math.Min(1, (samples.Length - i) / (0.02f * Rate));
            samples[i] += volume * fadeOut
                * ((smooth * MathF.Exp(-NoiseDecay * time)) + (0.4f * MathF.Sin(MathF.Tau * Frequency * time) * MathF.Exp(-ToneDecay * time)));
        }
    }
}
