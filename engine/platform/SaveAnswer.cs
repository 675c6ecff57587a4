namespace Ostrel;

/// <summary>What came of asking where to save.</summary>
/// <param name="HasDialog">False on a desktop that can't ask.</param>
/// <param name="Path">Null when the user left the question.</param>
public readonly record struct SaveAnswer(bool HasDialog, string? Path)
{
    // Some desktops' dialogs answer with an empty name when they are left.
    public string? Path { get; } = string.IsNullOrEmpty(Path) ? null : Path;
}
