using System.Collections.Concurrent;
using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>Keeps the last answer to each question that the server allows to keep, with its entity tag.</summary>
/// <remarks>An answer depends on the texts of operation and variables alone, not on who asked. Nothing here belongs to the main thread.</remarks>
internal static class QueryCache
{
    private static readonly TimeSpan _longestAge = TimeSpan.FromDays(30);
    private static readonly Lock _gate = new();
    private static readonly ConcurrentDictionary<string, string> _hashes = new(StringComparer.Ordinal);
    private static bool _isTidied;

    static QueryCache() => Engine.OnReset(() => _isTidied = false);

    public static string ResponseFolderPath => Path.Combine(Paths.TemporaryCachePath, "RequestsCache");

    /// <summary>The digest by which the server knows the operation's text.</summary>
    public static string Hash(QueryRequest request) => _hashes.GetOrAdd(request.Scheme, static text => text.Sha256Hash());

    public static JsonObject Extensions(QueryRequest request) =>
        new() { ["persistedQuery"] = new JsonObject { ["version"] = 1, ["sha256Hash"] = Hash(request) } };

    public static string ResponsePath(QueryRequest request, string? variables) =>
        Path.Combine(ResponseFolderPath, variables == null ? Hash(request) : $"{Hash(request)}.{variables.Sha256Hash()}");

    public static string ResponseEtagPath(QueryRequest request, string? variables) => ResponsePath(request, variables) + ".etag";

    public static bool IsResponseExists(QueryRequest request, string? variables) =>
        File.Exists(ResponsePath(request, variables)) && File.Exists(ResponseEtagPath(request, variables));

    public static string? LoadEtag(QueryRequest request, string? variables)
    {
        Tidy();
        return IsResponseExists(request, variables) ? Utils.ReadAllTextSafe(ResponseEtagPath(request, variables)) : null;
    }

    public static byte[]? LoadResponse(QueryRequest request, string? variables) => Utils.ReadAllBytesSafe(ResponsePath(request, variables));

    /// <summary>The tag comes last: whoever finds one finds the answer that it stands for.</summary>
    public static void SaveResponse(QueryRequest request, string? variables, byte[] data, string? etag)
    {
        if (string.IsNullOrEmpty(etag))
            return;
        lock (_gate)
            if (Utils.DeleteFileSafe(ResponseEtagPath(request, variables)) && Utils.WriteAllBytesSafe(ResponsePath(request, variables), data))
                Utils.WriteAllTextSafe(ResponseEtagPath(request, variables), etag);
    }

    public static void Drop(QueryRequest request, string? variables)
    {
        lock (_gate)
        {
            Utils.DeleteFileSafe(ResponseEtagPath(request, variables));
            Utils.DeleteFileSafe(ResponsePath(request, variables));
        }
    }

    /// <summary>No desktop empties this folder by itself.</summary>
    private static void Tidy()
    {
        lock (_gate)
        {
            if (_isTidied)
                return;
            _isTidied = true;
            if (!Directory.Exists(ResponseFolderPath))
                return;
            foreach (var file in Directory.EnumerateFiles(ResponseFolderPath))
                if (WallClock.Utc - File.GetLastWriteTimeUtc(file) > _longestAge)
                    Utils.DeleteFileSafe(file);
        }
    }
}
