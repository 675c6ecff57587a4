/*
 * Carries one HttpCall to its server, follows redirections and streams the unpacked body into the
 * receiver. Run settles what needs no network, Send goes from address to address until a response
 * is no redirection, and Receive passes that one on: first the head to Begin, then piece after
 * piece to Take. They share one cancellation source whose timer is set anew at each sign of life,
 * so it limits silence and not the whole duration.
 */
using System.Buffers;
using System.IO.Compression;

namespace Ostrel.Network;

/// <summary>One call and its answer, with the redirections between them.</summary>
internal sealed class HttpExchange(HttpCall call, IHttpReceiver receiver)
{
    private const int MostRedirections = 5;

    // What a server elsewhere needs to know. The others speak of us, or let somebody in.
    private static readonly string[] _conditions = ["If-None-Match", "If-Modified-Since", "If-Range", "Range"];

    /// <summary>Whether another server may give the answer in place of the one that was asked.</summary>
    public bool MayLeaveServer { get; init; }

    /// <summary>How long the server may say nothing.</summary>
    public TimeSpan SilenceTime { get; init; } = call.Patience ?? Http.SilenceTime;

    /// <summary>Every failure ends in a reply with an error, but for a cancelled one.</summary>
    public async Task<HttpReply> Run(CancellationToken cancel)
    {
        if (ShippedFiles.Owns(call.Address))
            return ShippedFiles.Answer(call, receiver);
        if (ServerAddress.Parse(call.Address) is not { } address)
            return Failure($"No server is asked at \"{call.Address}\"");

        // No test reaches out.
        if (WallClock.IsHeld && !address.IsLoopback)
            return Failure("Under a clock of its own the program speaks with this machine only");
        // Linked, so that the caller's cancel and the silence timer end the same waits. The
        // catches below tell them apart by the caller's own token.
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        try
        {
            // Awaited here, not just returned: otherwise the catches would miss its failures and
            // the source would be disposed while still in use.
            return await Send(address, patience).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            return Failure("The server doesn't answer in time");
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            return Failure(e.InnerException is { } inner ? $"{e.Message} ({inner.Message})" : e.Message);
        }
    }

    /// <summary>
    /// Code 0 marks that no whole answer came; DownloadFile tells NoAnswer from LoadingError by it.
    /// </summary>
    internal static HttpReply Failure(string error) => new(0, error, new Dictionary<string, string>(), []);

    private async Task<HttpReply> Send(Uri address, CancellationTokenSource patience)
    {
        var (method, body, start) = (new HttpMethod(call.Method), call.Body, address);
        for (var redirections = 0; ; redirections++)
        {
            // Replaces the running timer, so each address gets the full time again, and so does
            // each piece of a body sent.
            patience.CancelAfter(SilenceTime);
            using var request = Request(method, address, body, isElsewhere: !IsSameServer(start, address), () => patience.CancelAfter(SilenceTime));
            // Returns once the head is there. Waiting for the whole body would put a long download
            // under a single silence limit.
            using var response = await Http.Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, patience.Token).ConfigureAwait(false);
            patience.CancelAfter(SilenceTime);
            var code = (int)response.StatusCode;
            // 304 isn't among these and goes to Receive like any final answer.
            if (code is not (301 or 302 or 303 or 307 or 308))
                return await Receive(response, patience).ConfigureAwait(false);

            // Five redirections are followed, so at most six requests go out; a redirection in
            // answer to the sixth fails.
            if (redirections == MostRedirections)
                return Failure($"The server redirects more than {MostRedirections} times");
            if (response.Headers.Location is not { } location || !Uri.TryCreate(address, location, out var target)
                || ServerAddress.Parse(target.AbsoluteUri) is not { } next
                || (next.Scheme != address.Scheme && next.Scheme == Uri.UriSchemeHttp) || (!MayLeaveServer && !IsSameServer(start, next)))
                return Failure($"The server redirects to {response.Headers.Location}");
            // 301, 302 and 303 go on as a GET without body, while 307 and 308 repeat method and
            // body.
            if (code < 307 && method != HttpMethod.Head)
                (method, body) = (HttpMethod.Get, null);
            address = next;
        }
    }

    private static bool IsSameServer(Uri one, Uri other) => one.Scheme == other.Scheme && one.Host == other.Host && one.Port == other.Port;

    private HttpRequestMessage Request(HttpMethod method, Uri address, byte[]? body, bool isElsewhere, Action sent)
    {
        var request = new HttpRequestMessage(method, address);
        if (body != null)
            request.Content = new HttpBody(body, sent);
        foreach (var (name, value) in call.Headers ?? new Dictionary<string, string>())
        {
            // The length is counted, not believed.
            if (!Http.CanCarry(name, value) || (isElsewhere && !_conditions.Contains(name, StringComparer.OrdinalIgnoreCase))
                || name.Equals("Content-Length", StringComparison.OrdinalIgnoreCase))
                continue;
            // Headers such as Content-Type are refused here because they belong to a content. A
            // call without a body gets an empty one to carry them.
            if (!request.Headers.TryAddWithoutValidation(name, value))
                (request.Content ??= new HttpBody([], sent)).Headers.TryAddWithoutValidation(name, value);
        }
        // The client doesn't unpack by itself, so Receive has to understand whatever is asked for
        // here.
        if (!request.Headers.Contains("Accept-Encoding"))
            request.Headers.TryAddWithoutValidation("Accept-Encoding", "gzip");
        return request;
    }

    private async Task<HttpReply> Receive(HttpResponseMessage response, CancellationTokenSource patience)
    {
        var code = (int)response.StatusCode;
        // From 400 on the error is set, yet the body is still offered: HttpMemory takes it,
        // HttpFile declines.
        var head = new HttpReply(code, code >= 400 ? $"{code} {response.ReasonPhrase}" : null, Headers(response), []);
        if (!receiver.Begin(head))
            return head;

        var stream = await response.Content.ReadAsStreamAsync(patience.Token).ConfigureAwait(false);
        await using var packed = stream.ConfigureAwait(false);
        var encoding = head.Header("Content-Encoding") ?? "identity";
        var plain = encoding switch
        {
            "gzip" or "x-gzip" => new GZipStream(stream, CompressionMode.Decompress, leaveOpen: true),
            "identity" => stream,
            _ => throw new InvalidDataException($"The server packs with \"{encoding}\""),
        };
        await using var unpacked = plain.ConfigureAwait(false);
        // The rented array may be longer than asked for and hold old bytes, so only the first
        // "length" of them count.
        var buffer = ArrayPool<byte>.Shared.Rent(64 << 10);
        try
        {
            while (await plain.ReadAsync(buffer, patience.Token).ConfigureAwait(false) is > 0 and var length)
            {
                patience.CancelAfter(SilenceTime);
                if (!receiver.Take(buffer.AsSpan(0, length)))
                    return Failure("The answer is too long");
            }
            // Its Bytes stay empty, since the body went to the receiver; Http.Ask fills them in.
            return head;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    private static Dictionary<string, string> Headers(HttpResponseMessage response)
    {
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        // As they came: a tag without quotes is one too.
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            headers[name] = values.ToString();
        return headers;
    }
}
