namespace Ostrel.NoctovaPro.Search;

/// <summary>Fetches objects that the shipped catalogue lacks, for several lists at once.</summary>
public interface IServerObjectsProvider
{
    /// <summary>The first question to the server waits until each of these lists has told what it needs.</summary>
    void Register(string[] tags);

    /// <summary>Takes the place of what the same list has asked for before and didn't get yet.</summary>
    /// <param name="tag">The list.</param>
    /// <param name="serverObjects">What it needs.</param>
    void RequestObjects(string tag, ServerObjects serverObjects);
}
