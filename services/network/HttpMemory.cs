/*
 * Gathers the pieces of an answer for Http.Ask and Http.Fetch.
 */
namespace Ostrel.Network;

/// <summary>Keeps a body in memory, up to a limit.</summary>
internal sealed class HttpMemory : IHttpReceiver
{
    private readonly MemoryStream _body = new();

    public byte[] Bytes => _body.ToArray();

    public bool Begin(HttpReply head) => true;

    public bool Take(ReadOnlySpan<byte> bytes)
    {
        if (_body.Length + bytes.Length > Http.LongestAnswer)
        {
            // What came before is dropped too, so Bytes is empty after a refusal.
            _body.SetLength(0);
            return false;
        }
        _body.Write(bytes);
        return true;
    }
}
