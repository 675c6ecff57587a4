using System.Net;

namespace Ostrel.Network;

/// <summary>Sends a body in pieces and tells of each, so that a slow line isn't taken for a silent server.</summary>
internal sealed class HttpBody(byte[] bytes, Action sent) : HttpContent
{
    private const int PieceSize = 64 << 10;

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) => SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellationToken)
    {
        for (var start = 0; start < bytes.Length; start += PieceSize)
        {
            await stream.WriteAsync(bytes.AsMemory(start, Math.Min(PieceSize, bytes.Length - start)), cancellationToken).ConfigureAwait(false);
            sent();
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        length = bytes.Length;
        return true;
    }
}
