/*
 * Runs a Kestrel host inside the calling process, started by the constructor and stopped by
 * Dispose. Each request enters through Answer, which logs it and then acts by the current Fault;
 * without a fault it goes to Serve, which looks for a file, then for a question, and otherwise
 * gives 404. Ask resolves a question's digest and runs the function stored in Answers. Requests
 * run on pool threads beside the owner's, so log, texts, files and answers are concurrent
 * collections.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Ostrel.Server;

/// <summary>Content server and file server in one, on 127.0.0.1 only. It remembers what it was asked, and misbehaves on command.</summary>
/// <remarks>Questions come by their digests: one that the server hasn't seen yet has to be sent whole.</remarks>
public sealed class TestServer : IDisposable
{
    private readonly WebApplication _application;
    private readonly ConcurrentQueue<Asked> _asked = [];
    /// <summary>
    /// Question texts by their SHA-256 digests. Ask looks just for the key, and ForgetRequests
    /// leaves them, so a digest once learnt stays known until the server is gone.
    /// </summary>
    private readonly ConcurrentDictionary<string, string> _texts = [];

    /// <param name="port">A free one without a number.</param>
    /// <param name="isSecure">Speaks https, with a certificate that nobody vouches for.</param>
    public TestServer(int port = 0, bool isSecure = false)
    {
        var builder = WebApplication.CreateSlimBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Logging.ClearProviders();
        // The usual one would take Ctrl+C and the end of the process from the program that starts us.
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        // The slim builder leaves https support out, so it is added here. Port 0 lets the system
        // pick a free one.
        builder.WebHost.UseKestrelHttpsConfiguration().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, port, Secure));
        _application = builder.Build();
        _application.Run(Answer);
        _application.Start();
        // Read after the start, since the number that replaces port 0 is known once the socket is
        // bound.
        Address = _application.Urls.First();

        void Secure(ListenOptions options)
        {
            if (isSecure)
                options.UseHttps(Certificate());
        }
    }

    /// <summary>Without a slash at its end.</summary>
    public string Address { get; }

    public Fault Fault { get; set; }
    public string RedirectTo { get; set; } = "";
    public int Code { get; set; } = 500;
    /// <summary>
    /// In bytes. The body goes out in HugeSize &gt;&gt; 20 blocks of 1 MiB, so it has to be a
    /// multiple of that to match the declared length.
    /// </summary>
    public int HugeSize { get; set; } = 1 << 30;

    /// <summary>"Cache-Control" of answers to questions.</summary>
    public string CacheControl { get; set; } = "public, max-age=3600";

    /// <summary>Files by their paths, which begin with "/".</summary>
    public ConcurrentDictionary<string, ServedFile> Files { get; } = [];

    /// <summary>
    /// Whole answers by the names of the questions, of whose variables they are made. One that isn't there, or null, is an error of the server.
    /// </summary>
    public ConcurrentDictionary<string, Func<JsonObject?, string?>> Answers { get; } = [];

    public IReadOnlyList<Asked> Requests => [.. _asked];

    /// <summary>The answer to a question is this "data".</summary>
    public void Data(string question, Func<JsonObject?, JsonObject> data) =>
        Answers[question] = variables => new JsonObject { ["data"] = data(variables) }.ToJsonString();

    public void ForgetRequests() => _asked.Clear();

    public void Dispose()
    {
        // Whoever is kept waiting is cut off.
        Task.Run(async () =>
        {
            // The cancelled token makes the stop give up on open requests, and the exception this
            // may raise is swallowed so that disposal still follows. Task.Run keeps the awaits off
            // the caller's synchronization context, which Wait blocks.
            await _application.StopAsync(new CancellationToken(canceled: true)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            await _application.DisposeAsync();
        }).Wait();
    }

    private static X509Certificate2 Certificate()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=127.0.0.1", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        // The round trip through PKCS#12 gives a certificate with a key of its own, which outlives
        // the two disposed here. TLS on Windows also refuses a key that exists just in memory.
        return X509CertificateLoader.LoadPkcs12(certificate.Export(X509ContentType.Pfx), null);
    }

    private byte[] Pack()
    {
        var packed = new MemoryStream();
        // The block ends before ToArray because gzip writes its last bytes when disposed. Zeros
        // shrink to a tiny fraction, so a small body unpacks to HugeSize.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            for (var i = 0; i < HugeSize >> 20; i++)
                gzip.Write(new byte[1 << 20]);
        return packed.ToArray();
    }

    private async Task Answer(HttpContext context)
    {
        using var reader = new StreamReader(context.Request.Body);
        // Read before the switch, so that even a request that meets a fault is logged with its
        // whole body.
        var body = await reader.ReadToEndAsync();
        var target = context.Features.Get<IHttpRequestFeature>()!.RawTarget;
        _asked.Enqueue(new(context.Request.Method, target, context.Request.Headers.ToDictionary(StringComparer.OrdinalIgnoreCase), body));
        var response = context.Response;
        switch (Fault)
        {
            case Fault.Silent:
                // Ends by an exception when the client leaves or the server cuts it off.
                await Task.Delay(Timeout.Infinite, context.RequestAborted);
                break;
            case Fault.Html:
                response.ContentType = "text/html";
                await response.WriteAsync("<html><body>Please log in</body></html>");
                break;
            case Fault.Redirect:
                response.Redirect(RedirectTo + target);
                break;
            case Fault.Code:
                response.StatusCode = Code;
                await response.WriteAsync("Out of order");
                break;
            case Fault.Huge:
                response.ContentType = "application/json";
                response.ContentLength = HugeSize;
                for (var i = 0; i < HugeSize >> 20; i++)
                    await response.Body.WriteAsync(new byte[1 << 20], context.RequestAborted);
                break;
            case Fault.HugePacked:
                response.ContentType = "application/json";
                response.Headers.ContentEncoding = "gzip";
                await response.Body.WriteAsync(Pack(), context.RequestAborted);
                break;
            case Fault.CutShort or Fault.SilentHalfway:
                await Halve(context, target, body);
                break;
            default:
                await Serve(context, target, body);
                break;
        }
    }

    private async Task Halve(HttpContext context, string target, string body)
    {
        // Serve writes into memory first, for the full length has to be in the headers before the
        // first byte goes out. An answer of 11 bytes declares 11 and sends 5.
        var (whole, outside) = (new MemoryStream(), context.Response.Body);
        context.Response.Body = whole;
        await Serve(context, target, body);
        context.Response.Body = outside;
        context.Response.ContentLength = whole.Length;
        await outside.WriteAsync(whole.GetBuffer().AsMemory(0, (int)whole.Length / 2));
        // Without the flush the half could still sit in a buffer when the connection is aborted.
        await outside.FlushAsync();
        if (Fault == Fault.SilentHalfway)
            await Task.Delay(Timeout.Infinite, context.RequestAborted);
        context.Abort();
    }

    private async Task Serve(HttpContext context, string target, string body)
    {
        // Files win: one stored as "/" would hide the questions sent there. The path is decoded
        // and has no query, whereas target is raw, so a GET without a body counts as a question if
        // operationName is its first parameter.
        if (Files.TryGetValue(context.Request.Path.Value!, out var file))
            await Results.Bytes(file.Bytes, file.ContentType, null, enableRangeProcessing: true, file.Date, new(file.Etag)).ExecuteAsync(context);
        else if (body.Length > 0 || target.StartsWith("/?operationName=", StringComparison.Ordinal))
            await Ask(context, body);
        else
            context.Response.StatusCode = 404;
    }

    private async Task Ask(HttpContext context, string body)
    {
        // Both forms become one object. A GET gets no "query" here, so it can name a digest but
        // can't teach the server a new text.
        var question = body.Length > 0 ? JsonNode.Parse(body)! : new JsonObject
        {
            ["operationName"] = context.Request.Query["operationName"].ToString(),
            ["variables"] = context.Request.Query["variables"] is [{ } variables] ? JsonNode.Parse(variables) : null,
            ["extensions"] = JsonNode.Parse(context.Request.Query["extensions"]!),
        };
        var (name, hash) = ((string)question["operationName"]!, (string)question["extensions"]!["persistedQuery"]!["sha256Hash"]!);
        if ((string?)question["query"] is { } text)
        {
            // Compared as lowercase hex. On a mismatch Kestrel turns the exception into a 500, and
            // nothing is stored.
            if (Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text))) != hash)
                throw new InvalidDataException($"\"{name}\" came with the digest of another text");
            _texts[hash] = text;
        }

        var response = context.Response;
        response.ContentType = "application/json; charset=utf-8";
        // A text sent with this request was stored above, so it passes. An unknown digest gets the
        // error with status 200, and the client has to repeat the question with its text.
        if (!_texts.ContainsKey(hash))
        {
            await response.WriteAsync("""{"errors":[{"message":"PersistedQueryNotFound"}]}""");
            return;
        }
        if (!Answers.TryGetValue(name, out var answer) || answer(question["variables"] as JsonObject) is not { } reply)
        {
            response.StatusCode = 500;
            return;
        }
        var etag = $"\"{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(reply)))[..16]}\"";
        response.Headers.ETag = etag;
        response.Headers.CacheControl = CacheControl;
        // An exact comparison with one tag: a list, a weak "W/" form or "*" gets the whole reply.
        if (context.Request.Headers.IfNoneMatch == etag)
            response.StatusCode = 304;
        else
            await response.WriteAsync(reply);
    }

    /// <summary>
    /// Both methods return at once, so the host starts without waiting for a signal and runs until
    /// Dispose.
    /// </summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
