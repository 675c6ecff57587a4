namespace Ostrel;

/// <summary>What the textures of a shader are like: for each other kind that it meets drivers compile it once more, when it is already wanted.</summary>
/// <param name="Width">Small. What counts is whether it is a power of two.</param>
internal sealed record UsualTexture(PixelFormat Format, Filter Filter, Wrap Wrap, bool HasMips, int Width, int Height)
{
    private static readonly Dictionary<UsualTexture, Texture> _samples = [];

    /// <summary>"Bc1 Trilinear Repeat mips 2x3", in any order; what isn't named is as in a new texture of 2x2.</summary>
    public static UsualTexture Parse(IEnumerable<string> words)
    {
        var usual = new UsualTexture(PixelFormat.Rgba8, Filter.Linear, Wrap.Clamp, false, 2, 2);
        foreach (var word in words)
        {
            usual = word switch
            {
                "mips" => usual with { HasMips = true },
                [>= '1' and <= '9' and var width, 'x', >= '1' and <= '9' and var height] => usual with { Width = width - '0', Height = height - '0' },
                _ when Enum.TryParse<Filter>(word, out var filter) => usual with { Filter = filter },
                _ when Enum.TryParse<Wrap>(word, out var wrap) => usual with { Wrap = wrap },
                _ => usual with { Format = ParseFormat(word) },
            };
        }

        return usual;
    }

    public static PixelFormat ParseFormat(string word) =>
        Enum.TryParse<PixelFormat>(word, out var format) ? format : throw new FormatException($"\"{word}\" isn't a kind of texture");

    /// <summary>One of that kind.</summary>
    public Texture Sample()
    {
        if (_samples.TryGetValue(this, out var sample))
            return sample;
        sample = Texture.ForEngine(Width, Height, Format, HasMips);
        (sample.Filter, sample.Wrap) = (Filter, Wrap);
        sample.KeepPixels();
        _samples.Add(this, sample);
        return sample;
    }
}
