namespace Ostrel;

/// <summary>Which brackets belong together, read from a shipped file.</summary>
public sealed class BidiBracketMap
{
    public const byte None = 0, Opening = 1, Closing = 2;

    // A bracket, its partner, and what it does.
    private const int RecordSize = 3;

    private readonly Dictionary<char, (char Partner, byte Type)> _brackets = [];

    /// <exception cref="IOException">The file is missing or can't be read.</exception>
    public BidiBracketMap(string fileName)
    {
        var file = Utils.ReadAllBytes(Paths.Shipped(fileName));
        for (var i = 0; i + RecordSize <= file.Length; i += RecordSize)
            _brackets[(char)file[i]] = ((char)file[i + 1], file[i + 2]);
    }

    public byte GetBracketType(char sign) => _brackets.TryGetValue(sign, out var bracket) ? bracket.Type : None;

    /// <summary>The sign itself when it is no bracket.</summary>
    public char GetPairedBracket(char sign) => _brackets.TryGetValue(sign, out var bracket) ? bracket.Partner : sign;
}
