using System.Text;
using System.Text.Json.Nodes;
using Ostrel.Network;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>Puts one operation to the server: first by its digest, and with the whole text if the server doesn't know that.</summary>
internal sealed class Query(QueryRequest request, string? variables, string url, IReadOnlyDictionary<string, string> header)
{
    private const string UnknownDigest = "PersistedQueryNotFound";

    // Left as they are in an address. A blank becomes a plus.
    private const string PlainSigns = "()*-.~_";

    /// <summary>The address as it was asked.</summary>
    public string Source { get; private set; } = "";

    public string Method { get; private set; } = HttpMethod.Post.Method;

    /// <summary>The transport's answer, with a stored body in place of "not modified". Not on the main thread.</summary>
    public async Task<HttpReply> Run(bool skipCachedRequest, CancellationToken cancel)
    {
        if (request.IsMutation || skipCachedRequest)
            return await PostRaw(cancel).ConfigureAwait(false);
        var reply = await PostCached(cancel).ConfigureAwait(false);
        return IsUnknown(reply) ? await PostRaw(cancel).ConfigureAwait(false) : reply;
    }

    /// <summary>As servers expect it in a query: bytes of UTF-8, with small hexadecimal digits.</summary>
    public static string Encode(string text)
    {
        var encoded = new StringBuilder();
        foreach (var sign in Encoding.UTF8.GetBytes(text))
        {
            if (char.IsAsciiLetterOrDigit((char)sign) || PlainSigns.Contains((char)sign))
                encoded.Append((char)sign);
            else if (sign == ' ')
                encoded.Append('+');
            else
                encoded.Append('%').Append(sign.ToString("x2"));
        }
        return encoded.ToString();
    }

    private static bool NeedCache(string? cacheControl) =>
        !string.IsNullOrEmpty(cacheControl) && !cacheControl.Contains("max-age=0") && !cacheControl.Contains("no-cache") && !cacheControl.Contains("no-store");

    private static bool IsUnknown(HttpReply reply)
    {
        // Answers to a query are long; those who don't know it are short.
        if (reply.Error != null || reply.Bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(UnknownDigest)) < 0)
            return false;
        return JsonHelper.ParseToJsonTree(reply.Text) is JsonObject answer && answer["errors"] is JsonArray errors
            && errors.Any(error => error is JsonObject one && JsonHelper.ParseString(one["message"]) == UnknownDigest);
    }

    private Task<HttpReply> PostCached(CancellationToken cancel)
    {
        (Method, Source) =
            (HttpMethod.Get.Method, $"{url}/?operationName={request.QueryName}&extensions={Encode(Json.Serialize(QueryCache.Extensions(request)))}");
        if (variables != null)
            Source += "&variables=" + Encode(variables);
        return Exchange(null, cancel);
    }

    private Task<HttpReply> PostRaw(CancellationToken cancel)
    {
        (Method, Source) = (HttpMethod.Post.Method, url);
        var body = $"{{\"operationName\":{Json.Serialize(request.QueryName)},\"query\":{Json.Serialize(request.Scheme)},"
            + $"\"variables\":{variables ?? "null"},\"extensions\":{Json.Serialize(QueryCache.Extensions(request))}}}";
        return Exchange(Encoding.UTF8.GetBytes(body), cancel);
    }

    private async Task<HttpReply> Exchange(byte[]? body, CancellationToken cancel)
    {
        var etag = QueryCache.LoadEtag(request, variables);
        var reply = await Http.Ask(new(Method, Source, Headers(etag), body), cancel).ConfigureAwait(false);
        if (reply.Code == 304)
        {
            if (QueryCache.LoadResponse(request, variables) is { Length: > 0 } stored)
                return reply with { Bytes = stored };
            // What the tag stood for is gone: once more, as if we had never asked.
            QueryCache.Drop(request, variables);
            reply = await Http.Ask(new(Method, Source, Headers(null), body), cancel).ConfigureAwait(false);
        }
        if (reply.Error != null)
            return reply;
        if (reply.Code == 304 || reply.Header("Content-Type")?.Contains("application/json") != true)
            return reply with { Error = NoJson };
        if (NeedCache(reply.Header("Cache-Control")))
            QueryCache.SaveResponse(request, variables, reply.Bytes, reply.Header("Etag"));
        return reply;
    }

    /// <summary>The error of a page that some gate on the way has answered with.</summary>
    public const string NoJson = "The answer isn't JSON";

    private Dictionary<string, string> Headers(string? etag)
    {
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase) { ["Content-Type"] = "application/json" };
        if (etag != null)
            Add("If-None-Match", etag);
        foreach (var (name, value) in header)
            Add(name, value);
        return headers;

        void Add(string name, string value)
        {
            if (Http.CanCarry(name, value))
            {
                headers[name] = value;
                return;
            }
            var message = $"Query.AddHeader: bad header: key:{name} value.Length:{value?.Length ?? -1} QueryName:{request.QueryName}";
            Log.Error(message);
            CrashReporterHelper.Log(message);
            CrashReporterHelper.LogException(new FormatException(message));
        }
    }
}
