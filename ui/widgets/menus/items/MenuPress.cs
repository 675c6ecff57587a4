namespace Ostrel;

/// <summary>What happens when a row is pressed.</summary>
/// <param name="Button">Template of the button at its right side, which does the same as the row.</param>
public sealed record MenuPress(string? Button, string? Action, string? Parameter);
