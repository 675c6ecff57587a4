namespace Ostrel.Service.Notification;

/// <summary>Reminds while the program is closed, from the stored texts alone.</summary>
public static class ReminderWatch
{
    // By the clock on the wall: the computer may have slept.
    private static readonly TimeSpan _longestRest = TimeSpan.FromSeconds(30);

    // At a login the desktop may still be starting.
    private const int MostFailures = 10;

    // After a login the clock may still be wrong, until the network has told the time: what was told or missed is to come then.
    private const int MillisecondsForTheClock = 600_000;

    /// <summary>Ends when nothing is left to tell and nothing stands on the desktop, or when it has to.</summary>
    /// <returns>
    /// The data of the notification that was clicked, or null: with it the whole program starts, and <see cref="NotificationScript"/> hands it out there.
    /// </returns>
    public static async Task<string?> Wait(CancellationToken end)
    {
        using var teller = new NotificationTeller();
        // Later it would hold up the first of them.
        await Platform.Notifications.IsPresent();
        var tapped = new TaskCompletionSource<LocalNotification>(TaskCreationOptions.RunContinuationsAsynchronously);
        teller.Tapped += notification => tapped.TrySetResult(notification);
        // The next login starts another one, with its own bus.
        var over = CancellationTokenSource.CreateLinkedTokenSource(end);
        Platform.Notifications.Ended += over.Cancel;
        var ended = Task.Delay(Timeout.Infinite, over.Token);
        var begin = Environment.TickCount64;
        for (var failures = 0; failures < MostFailures && !ended.IsCompleted && !tapped.Task.IsCompleted;)
        {
            var telling = teller.TellDue();
            if (await Task.WhenAny(telling, ended, tapped.Task) != telling)
                break;
            var unshown = await telling;
            failures = unshown.Count > 0 ? failures + 1 : 0;
            unshown.ForEach(teller.Store.Add);
            if (failures > 0)
                await teller.Store.Save();
            Platform.Notifications.Update();
            if (teller.Store.NextFire == DateTime.MaxValue && !Platform.Notifications.IsAnyStanding
                && (teller.Store.IsEmpty || Environment.TickCount64 - begin > MillisecondsForTheClock))
                break;
            var next = teller.Store.Next < Platform.Notifications.NextEnd ? teller.Store.Next : Platform.Notifications.NextEnd;
            var rest = failures > 0 || next - WallClock.Utc > _longestRest ? _longestRest : next - WallClock.Utc;
            await Task.WhenAny(tapped.Task, ended, Task.Delay(rest > TimeSpan.Zero ? rest : TimeSpan.Zero, CancellationToken.None));
        }

        var clicked = tapped.Task.IsCompletedSuccessfully ? tapped.Task.Result : null;
        if (clicked != null && end.IsCancellationRequested)
        {
            // Another start has taken the place, and tells it anew.
            teller.Store.Add(clicked);
            clicked = null;
        }

        await teller.End();
        return clicked == null ? null : Json.Serialize(clicked.UserInfo);
    }
}
