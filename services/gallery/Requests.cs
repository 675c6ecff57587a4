namespace Ostrel.Service.Gallery;

/// <summary>Who waits for which answer. Requests for the same one are merged.</summary>
internal sealed class Requests<T>
{
    private readonly Dictionary<string, List<Action<T>?>> _waiting = [];

    /// <returns>True for the first one, who has to see to it.</returns>
    public bool Add(string key, Action<T>? callback)
    {
        if (_waiting.TryGetValue(key, out var others))
        {
            others.Add(callback);
            return false;
        }
        _waiting.Add(key, [callback]);
        return true;
    }

    public void Answer(string key, T answer)
    {
        // One of them may ask again.
        if (_waiting.Remove(key, out var waiting))
            foreach (var callback in waiting)
                callback?.Invoke(answer);
    }
}
