/*
 * Turns a text message into one HTTP call and reports its course through a callback. Both text
 * overloads lead to the one that takes bytes, which hands the call to Http.Send. The callback
 * hears Sended at once, on the caller's thread, and later either Failed or Received; after
 * Received the parser gets the text together with the same callback.
 */
using System.Globalization;
using System.Text;

namespace Ostrel.Network;

/// <summary>One plain request and its answer as text. Whoever asks brings the parser.</summary>
public static class BaseConnectionPool
{
    public enum RequestStatus { Sended = 0, Failed = 1, Received = 2, Parsed = 3 }

    public delegate void CompleteDelegate(RequestStatus status, IReadOnlyDictionary<string, string>? dictionary);

    /// <param name="message">The answer.</param>
    /// <param name="complete">To be called once it was read.</param>
    public delegate void ParseDelegate(string message, CompleteDelegate complete);

    public static void SendRequest(string serverURL, string message, CompleteDelegate complete, ParseDelegate parse) =>
        SendRequest(serverURL, new() { ["Accept"] = "*/*", ["Content-Type"] = "application/octet-stream", ["Pragma"] = "no-cache" }, message, complete, parse);

    public static void SendRequest(string serverURL, Dictionary<string, string> headers, string message, CompleteDelegate complete, ParseDelegate parse)
    {
        // Null, not an empty array, is what makes the request a GET further down; one character is
        // enough for a POST.
        var data = message.Length == 0 ? null : Encoding.UTF8.GetBytes(message);
        if (data != null)
            headers["Content-Length"] = data.Length.ToString(CultureInfo.InvariantCulture);
        SendRequest(serverURL, headers, data, complete, parse);
    }

    public static void SendRequest(string serverURL, IReadOnlyDictionary<string, string> headers, byte[]? data, CompleteDelegate complete, ParseDelegate parse)
    {
        complete(RequestStatus.Sended, null);
        Http.Send(new(data == null ? "GET" : "POST", serverURL, headers, data), reply =>
        {
            if (reply.Error != null)
            {
                Log.Info("SendRequest error: " + reply.Error);
                // The parser isn't called on this path, so the reason travels in the dictionary
                // under "error".
                complete(RequestStatus.Failed, new Dictionary<string, string> { ["error"] = reply.Error });
                return;
            }
            complete(RequestStatus.Received, null);
            parse(reply.Text, complete);
        });
    }
}
