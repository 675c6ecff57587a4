using System.IO.Compression;

namespace Ostrel;

/// <summary>A gzip file with one more member behind it, which unpacks to a mark.</summary>
/// <remarks>
/// The platform takes a file that is cut short for a whole one. But then the mark's own bytes are read as the missing ones,
/// and it doesn't come out as the last of what was unpacked.
/// </remarks>
internal sealed class MarkedGzip(Stream file) : Stream
{
    private readonly byte[] _mark = Guid.NewGuid().ToByteArray();
    private Stream? _last;

    public override bool CanRead => true;
    public override bool CanSeek => false;
    public override bool CanWrite => false;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override int Read(Span<byte> buffer) =>
        _last == null && file.Read(buffer) is > 0 and var read ? read : (_last ??= Packed(_mark)).Read(buffer);

    /// <summary>Removes the mark from the end of the unpacked file; false when it isn't there.</summary>
    public bool TakeMark(FileStream unpacked)
    {
        var length = unpacked.Length - _mark.Length;
        if (length < 0 || file.Length == 0)
            return false;
        var end = new byte[_mark.Length];
        unpacked.Position = length;
        unpacked.ReadExactly(end);
        if (!end.AsSpan().SequenceEqual(_mark))
            return false;
        unpacked.SetLength(length);
        return true;
    }

    public override void Flush() { }
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        file.Dispose();
        base.Dispose(disposing);
    }

    private static MemoryStream Packed(byte[] bytes)
    {
        var stream = new MemoryStream();
        using (var packing = new GZipStream(stream, CompressionMode.Compress, leaveOpen: true))
            packing.Write(bytes);
        stream.Position = 0;
        return stream;
    }
}
