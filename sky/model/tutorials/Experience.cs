namespace Ostrel.NoctovaPro;

/// <summary>All tutorials, in the order in which they are offered.</summary>
public sealed class Experience(IReadOnlyList<Tutorial> tutorials)
{
    private readonly Dictionary<string, Tutorial> _tutorialTagsContainer = tutorials.ToDictionary(tutorial => tutorial.TutorialTag, StringComparer.Ordinal);

    public IReadOnlyList<string> TutorialsTags { get; } = [.. tutorials.Select(tutorial => tutorial.TutorialTag)];
    public int TutorialsCount => tutorials.Count;
    public int NumberOfCompleted => tutorials.Count(tutorial => tutorial.IsCompleted);
    public bool IsAllCompleted => tutorials.All(tutorial => tutorial.IsCompleted);

    public Tutorial? Tutorial(string? tag) => tag != null && _tutorialTagsContainer.TryGetValue(tag, out var tutorial) ? tutorial : null;
}
