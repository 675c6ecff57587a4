namespace Ostrel.Service;

/// <summary>Tells services when to renew what they show or have fetched. What is due in a frame is called at its end, each listener once.</summary>
public interface IUpdateManager
{
    /// <summary>The network is back, at most once in ten minutes.</summary>
    event Action? NetworkAvailable;

    event Action? HourPassed;

    /// <summary>Local midnight.</summary>
    event Action? DayPassed;

    /// <summary>The computer's clock ran ahead and was set right: what seemed to be over is to come.</summary>
    event Action? ClockSetBack;

    event Action? BackgroundEntered;
    event Action? ForegroundEnteredDefault;

    /// <summary>Back after at least <see cref="ForegroundEnteredDefaultDeltaTime"/>.</summary>
    event Action? ForegroundEnteredAfterDefaultDeltaTime;

    TimeSpan ForegroundEnteredDefaultDeltaTime { get; set; }

    void SubscribeToForegroundEnteredAfterCustomDeltaTime(Action method, TimeSpan deltaTime);
    void UnsubscribeFromForegroundEnteredAfterCustomDeltaTime(Action method, TimeSpan deltaTime);
}
