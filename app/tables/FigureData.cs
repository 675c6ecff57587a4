namespace Ostrel.NoctovaPro;

/// <summary>One object's column in a table of several.</summary>
/// <param name="Values">One for each key.</param>
/// <param name="ValuesHeader">The object's title.</param>
public sealed record FigureData(string[] Keys, string[] Values, string ValuesHeader);
