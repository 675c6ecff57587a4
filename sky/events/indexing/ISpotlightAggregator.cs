namespace Ostrel.Sky;

/// <summary>Keeps the sky's objects and the program's screens in the system's search, and tells what the user opens there.</summary>
public interface ISpotlightAggregator
{
    event IndexingCompletionDelegate? IndexCompleted;
    event NewsOpenedEventHandler? NewsOpened;
    event TagOpenedEventHandler? TagOpened;
    event ObjectOpenedEventHandler? ObjectOpened;

    /// <summary>When a new version or another language asks for it, or the last time failed.</summary>
    /// <param name="force">In any case.</param>
    void Reindex(bool force);

    /// <summary>What the user has opened, as <see cref="ExternalActivity"/> tells it.</summary>
    void ParseExternalActivity(string userInfo);
}
