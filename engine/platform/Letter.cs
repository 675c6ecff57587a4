namespace Ostrel;

/// <summary>A letter that the user finishes and sends.</summary>
/// <param name="Addressee">Null leaves it to the user.</param>
/// <param name="File">Goes with it; null for none.</param>
public sealed record Letter(string? Addressee, string Subject, string Text, string? File);
