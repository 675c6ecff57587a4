using System.Security.Cryptography;

namespace Ostrel.Server;

/// <summary>A file that the server has. Its tag follows from its bytes unless another is given.</summary>
public sealed record ServedFile(byte[] Bytes, string ContentType = "application/octet-stream")
{
    public string Etag { get; init; } = $"\"{Convert.ToHexStringLower(SHA256.HashData(Bytes))[..16]}\"";
    public DateTimeOffset Date { get; init; } = new(2026, 11, 1, 12, 0, 0, TimeSpan.Zero);
}
