namespace Ostrel;

public delegate void ExternalSearchHandler(IExternalSearchSource source, IEnumerable<SearchItem> items);

/// <summary>Finds more than what is known here, page by page, when somebody asks for it.</summary>
public interface IExternalSearchSource
{
    /// <summary>Each start ends with it, on the main thread. Finds that come before that are told at once.</summary>
    event ExternalSearchHandler? Found;

    /// <summary>There is no further page.</summary>
    bool IsSearchEnded { get; }
    bool IsSearching { get; }

    /// <summary>The last question had no answer, so nobody knows whether there is more.</summary>
    bool HasFailed => false;

    /// <summary>What its finds are measured by.</summary>
    string[] SearchWords { get; }

    /// <summary>Asks for the first page of a text, or for the next one.</summary>
    void StartSearching(string searchText);
    void StopSearching();
}
