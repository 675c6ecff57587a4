namespace Ostrel.NoctovaPro;

/// <summary>A heading of an article.</summary>
/// <param name="Index">Of its block in the text.</param>
/// <param name="Level">2 for the largest.</param>
public sealed record NewsContentsItem(int Index, int Level, string Text);
