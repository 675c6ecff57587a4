namespace Ostrel.NoctovaPro;

/// <summary>Counts how people use the search.</summary>
public interface IAggregator
{
    void LogSearchTag(string tag);
    void LogSearchAttempt(string text);
    void LogSearchClick(SearchItem item, SearchItemType type);
}
