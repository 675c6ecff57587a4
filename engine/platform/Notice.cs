namespace Ostrel;

/// <summary>A short message to the user at a given time, whatever the program is doing then.</summary>
/// <param name="Data">What the program wants to know again when the notice is tapped.</param>
public sealed record Notice(int Id, DateTime Utc, string Title, string Text, IReadOnlyDictionary<string, string> Data);
