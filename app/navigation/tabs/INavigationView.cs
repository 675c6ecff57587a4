namespace Ostrel.NoctovaPro;

public delegate void AnimationCompletionHandler();
public delegate void PushEndedEventHandler(int key, IPanelState state);
public delegate void PopEndedEventHandler(int key);
public delegate void ElementClickedEventHandler(int key, IPanelState state);

/// <summary>The row of tabs that lead back, one for each screen below the top one. A key is the place of the screen's state in the opened stack.</summary>
public interface INavigationView
{
    Control RootControl { get; }

    event PushEndedEventHandler? PushEnded;
    event PopEndedEventHandler? PopEnded;
    event ElementClickedEventHandler? ElementClicked;

    void Push(int key, IPanelState state, AnimationCompletionHandler? completion, bool animated = true);

    /// <summary>Removes the tab with that key and all to its right.</summary>
    void Pop(int key, AnimationCompletionHandler? completion, bool animated = true);

    /// <summary>Removes all at once.</summary>
    void Reset();
}
