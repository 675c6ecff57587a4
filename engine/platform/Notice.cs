namespace Ostrel;

/// <summary>A short message on the user's desktop.</summary>
/// <param name="Subject">What it is about, for whoever showed it.</param>
/// <param name="Sound">Path of a file; null for the desktop's usual one.</param>
/// <param name="End">When it goes by itself, in UTC; null for one that hasn't been shown yet.</param>
public sealed record Notice(object Subject, string Title, string Text, string? Sound = null, DateTime? End = null);
