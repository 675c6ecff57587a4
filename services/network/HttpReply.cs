using System.Text;

namespace Ostrel.Network;

/// <summary>How an <see cref="HttpCall"/> ended.</summary>
/// <param name="Code">What the server said; 0 when no whole answer came.</param>
/// <param name="Error">Why there is no good answer: no connection, a broken one, or a code from 400 on. Null otherwise.</param>
/// <param name="Headers">Found in any case of their letters.</param>
/// <param name="Bytes">The unpacked body; that of an error as well.</param>
public sealed record HttpReply(int Code, string? Error, IReadOnlyDictionary<string, string> Headers, byte[] Bytes)
{
    public string Text => Encoding.UTF8.GetString(Bytes);

    public string? Header(string name) => Headers.GetValueOrDefault(name);
}
