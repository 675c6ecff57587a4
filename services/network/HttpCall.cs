namespace Ostrel.Network;

/// <summary>One question to a server. The headers go out in their order.</summary>
public sealed record HttpCall(string Method, string Address, IReadOnlyDictionary<string, string>? Headers = null, byte[]? Body = null);
