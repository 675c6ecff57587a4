namespace Ostrel;

/// <summary>Brings the program's contents into the system's search, one action at a time.</summary>
/// <remarks>No desktop takes such items: there every action succeeds at once and changes nothing.</remarks>
public sealed partial class Spotlight : Singleton<Spotlight>
{
    private OnIndexActionComplete? _currentCompletion;

    static Spotlight() => Engine.OnReset(() => SystemIndex = null);

    /// <param name="status">0 for success.</param>
    public delegate void OnIndexActionComplete(int status);

    /// <summary>Where there is one.</summary>
    public static ISystemIndex? SystemIndex { get; set; }

    public static bool IsIndexingAvailable => SystemIndex != null;

    public bool IsBusy { get; private set; }

    public static bool CheckAvailability(OnIndexActionComplete? completion)
    {
        completion?.Invoke(0);
        return IsIndexingAvailable;
    }

    public void IndexItems(IReadOnlyList<Item> items, OnIndexActionComplete? completion) => Act((index, done) => index.Add(items, done), completion);
    public void DeleteAllItems(OnIndexActionComplete? completion) => Act(static (index, done) => index.Delete(null, done), completion);
    public void DeleteItems(IReadOnlyList<string> identifiers, OnIndexActionComplete? completion) =>
        Act((index, done) => index.Delete(identifiers, done), completion);

    private void Act(Action<ISystemIndex, Action<int>> action, OnIndexActionComplete? completion)
    {
        if (SystemIndex is not { } index)
        {
            completion?.Invoke(0);
            return;
        }

        (_currentCompletion, IsBusy) = (completion, true);
        action(index, OnActionComplete);
    }

    private void OnActionComplete(int status)
    {
        var completion = _currentCompletion;
        (_currentCompletion, IsBusy) = (null, false);
        completion?.Invoke(status);
    }
}
