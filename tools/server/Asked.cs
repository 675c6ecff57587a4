namespace Ostrel.Server;

/// <summary>What the server was asked.</summary>
/// <param name="Target">Path and query, sign by sign as they came.</param>
public sealed record Asked(string Method, string Target, IReadOnlyDictionary<string, string> Headers, string Body);
