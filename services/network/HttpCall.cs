namespace Ostrel.Network;

/// <summary>One question to a server. The headers go out in their order.</summary>
/// <param name="Patience">How long the server may say nothing; as long as with any other question unless it is given.</param>
public sealed record HttpCall(string Method, string Address, IReadOnlyDictionary<string, string>? Headers = null, byte[]? Body = null,
    TimeSpan? Patience = null);
