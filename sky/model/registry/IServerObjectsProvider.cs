namespace Ostrel.NoctovaPro.Search;

/// <summary>Fetches objects that the shipped catalogue lacks, for several lists at once.</summary>
public interface IServerObjectsProvider
{
    /// <summary>The first question to the server waits until each of these lists has told what it needs.</summary>
    void Register(string[] tags);
}
