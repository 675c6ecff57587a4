using System.Globalization;

namespace Ostrel.Content;

/// <summary>Writes which signs run from the right, and which brackets belong together.</summary>
internal static class WritingDirections
{
    private const string Unicode = "codepoints";

    // In the order of their numbers.
    private static readonly string[] _classes =
    [
        "L", "LRE", "LRO", "R", "AL", "RLE", "RLO", "PDF", "EN", "ES", "ET", "AN", "CS", "NSM", "BN", "B", "S", "WS", "ON", "LRI", "RLI", "FSI", "PDI",
    ];

    [Step("writing-directions", Writes = ["unicodesym.txt", "unicodebra.txt"], Packages = [Unicode])]
    private static void Write(StepFiles files)
    {
        // Where a range begins, and its class. What isn't assigned goes with the signs before it.
        using var classes = new BinaryWriter(File.Create(files.Write("unicodesym.txt")));
        var last = -1;
        foreach (var line in File.ReadLines(Path.Combine(files.Package(Unicode), "data", "UnicodeData.txt")))
        {
            var columns = line.Split(';');
            if (columns.Length < 5)
                continue;
            var number = Array.IndexOf(_classes, columns[4]);
            if (number < 0)
                throw new StepException($"UnicodeData.txt has an unknown direction: {line}");
            if (number == last)
                continue;
            last = number;
            classes.Write(int.Parse(columns[0], NumberStyles.HexNumber, CultureInfo.InvariantCulture));
            classes.Write((byte)number);
        }

        // A bracket, its partner, and whether it opens or closes.
        files.Write("unicodebra.txt", "()\u0001)(\u0002[]\u0001][\u0002{}\u0001}{\u0002"u8);
    }
}
