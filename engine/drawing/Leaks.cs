namespace Ostrel;

/// <summary>Everything that somebody has to dispose.</summary>
internal static class Leaks
{
    public static IReadOnlyList<string> Report() => [];
}
