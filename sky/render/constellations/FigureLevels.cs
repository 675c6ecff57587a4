namespace Ostrel.Sky;

/// <summary>Lets a drawing of fine lines be seen small: read between their pixels they would break up into dots, and averaged they would fade.</summary>
internal static class FigureLevels
{
    /// <summary>The same drawing with smaller levels, in which its lines keep their strength.</summary>
    public static Texture Of(Texture drawing)
    {
        var whole = new Texture(drawing.Width, drawing.Height, drawing.Format, mips: true)
        { Name = drawing.Name, IsData = true, Filter = Filter.Trilinear, Wrap = Wrap.Clamp };
        drawing.Pixels().CopyTo(whole.Pixels());
        for (var level = 1; level < whole.Levels; level++)
            Halve(whole.Pixels(level - 1), whole.Pixels(level), Math.Max(1, whole.Width >> level), Math.Max(1, whole.Height >> level));
        return whole;
    }

    /// <summary>Of each four pixels a line fills two, so all count twice. Those around count too, or slanting lines would become strings of pearls.</summary>
    private static void Halve(ReadOnlySpan<byte> from, Span<byte> to, int width, int height)
    {
        ReadOnlySpan<int> weights = [1, 3, 3, 1];
        var (fullWidth, fullHeight) = (2 * width, from.Length / (2 * width));
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var sum = 0;
                for (var j = 0; j < weights.Length; j++)
                {
                    var row = from.Slice(Math.Clamp((2 * y) + j - 1, 0, fullHeight - 1) * fullWidth, fullWidth);
                    for (var i = 0; i < weights.Length; i++)
                        sum += weights[j] * weights[i] * row[Math.Clamp((2 * x) + i - 1, 0, fullWidth - 1)];
                }

                to[(y * width) + x] = (byte)Math.Min(255, sum / 32);
            }
    }
}
