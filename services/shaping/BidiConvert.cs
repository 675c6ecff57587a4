namespace Ostrel;

/// <summary>Puts the signs of a text in the order in which they are seen from the left, for renderers that can't.</summary>
/// <remarks>Ours can: reordered twice, words stand backwards.</remarks>
public sealed class BidiConvert
{
    private static BidiConvert? _instance;

    private readonly BidiCharmap _classes = new("unicodesym.txt");
    private readonly BidiBracketMap _brackets = new("unicodebra.txt");

    private BidiConvert() { }

    /// <summary>Reads its data at the first question.</summary>
    /// <exception cref="IOException">They are missing or can't be read. The next question tries again.</exception>
    public static BidiConvert Instance => _instance ??= new();

    public string Convert(string text) => string.Join(Environment.NewLine, text.Split(Environment.NewLine).Select(ConvertParagraph));

    public string ConvertParagraph(string text)
    {
        var order = new BidiParagraph(text, _classes.GetCodes(text), _brackets).VisualOrder();
        return string.Create(text.Length, (text, order), static (line, from) =>
        {
            for (var i = 0; i < line.Length; i++)
                line[i] = from.text[from.order[i]];
            // The halves of a sign beyond the first plane stay in their order.
            for (var i = 1; i < line.Length; i++)
                if (char.IsSurrogatePair(line[i], line[i - 1]))
                    (line[i - 1], line[i]) = (line[i], line[i - 1]);
        });
    }
}
