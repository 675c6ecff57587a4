namespace Ostrel;

/// <summary>A screen above the sky. The same panel serves one state after another.</summary>
public interface INavigationPanel
{
    /// <summary>Rebuilds everything from the state, keeps it and writes into it what the user changes.</summary>
    /// <param name="ready">Called exactly once, now or in a later frame, also for a state that isn't its own.</param>
    void SetState(IPanelState state, Action ready);

    /// <summary>What is shown, hidden, pictured and moved.</summary>
    Control RootControl { get; }

    /// <summary>Constant for each class.</summary>
    bool CanBeMinimized { get; }

    /// <summary>Only the navigation sets it.</summary>
    bool IsMinimized { get; set; }
}
