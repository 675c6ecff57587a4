namespace Ostrel.Service.Account;

/// <summary>Who is signed in.</summary>
public sealed record User(string? Name, string? Username);
