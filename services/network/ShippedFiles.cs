using System.Security.Cryptography;

namespace Ostrel.Network;

/// <summary>The built content as a server: what lies there is asked for like any other file, under an address that no network is ever asked for.</summary>
public static class ShippedFiles
{
    public const string Address = "https://shipped.invalid/";

    private const string Host = "shipped.invalid";

    /// <summary>The entity tag of a file.</summary>
    public static string Etag(ReadOnlySpan<byte> file) => $"\"{Convert.ToHexStringLower(SHA256.HashData(file).AsSpan(0, 16))}\"";

    public static string ContentType(string fileName) => Path.GetExtension(fileName).ToLowerInvariant() switch
    {
        ".png" => "image/png",
        ".jpg" or ".jpeg" => "image/jpeg",
        ".svg" => "image/svg+xml",
        ".json" => "application/json",
        _ => "application/octet-stream",
    };

    internal static bool Owns(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Host == Host;

    internal static HttpReply Answer(HttpCall call, IHttpReceiver receiver)
    {
        var path = Uri.UnescapeDataString(new Uri(call.Address).AbsolutePath).TrimStart('/');
        if (Folders.Locate(path) is not { } file || Utils.ReadAllBytesSafe(file) is not { } bytes)
            return new(404, $"404 Nothing is shipped as \"{path}\"", new Dictionary<string, string>(), []);
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase) { ["Etag"] = Etag(bytes), ["Content-Type"] = ContentType(path) };
        var known = call.Headers?.FirstOrDefault(static header => header.Key.Equals("If-None-Match", StringComparison.OrdinalIgnoreCase)).Value;
        var isKnown = known == headers["Etag"];
        var head = new HttpReply(isKnown ? 304 : 200, null, headers, []);
        if (receiver.Begin(head) && !isKnown)
            receiver.Take(bytes);
        return head;
    }
}
