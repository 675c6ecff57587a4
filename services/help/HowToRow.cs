namespace Ostrel.Service;

/// <summary>A row of a how-to list or of the glossary.</summary>
public sealed record HowToRow(string Name, string Title, string Text);
