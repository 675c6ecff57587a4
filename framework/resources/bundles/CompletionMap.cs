/*
 * Keeps one list per path, so that whoever finds HasCompletions false before calling AddCompletion
 * can load for all who ask meanwhile.
 */
namespace Ostrel;

/// <summary>Who waits for what is being loaded, in the order of asking.</summary>
internal sealed class CompletionMap<T>
{
    private readonly Dictionary<string, List<T>> _pathToCompletionList = [];

    public bool HasCompletions(string? path) => path != null && _pathToCompletionList.ContainsKey(path);

    public void AddCompletion(string? path, T? completion)
    {
        if (path == null || completion == null)
            return;
        if (!_pathToCompletionList.TryGetValue(path, out var list))
            _pathToCompletionList.Add(path, list = []);
        list.Add(completion);
    }

    /// <summary>
    /// The list leaves the map before its holder answers anyone, so a request made during an answer
    /// begins a new one.
    /// </summary>
    public List<T>? GetAndClearCompletions(string? path) => path != null && _pathToCompletionList.Remove(path, out var list) ? list : null;

    public void Clear() => _pathToCompletionList.Clear();
}
