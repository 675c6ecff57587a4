using System.Collections;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service.Notification;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Notifications;

// From a tapped message to the sky of its moment.
public sealed partial class NotificationProvider
{
    private readonly Queue<Notification> _tapped = [];

    public void SelectNotification(Notification notification)
    {
        // The pattern of automatic ones has no moment.
        if (notification.Param.Jd <= 0 || ServiceInitializer.Instance<ISelector>() is not { } selector
            || ServiceInitializer.Instance<NavigationManager>() is not { } navigation)
            return;
        if (navigation.TopPanel is PhotoView photo && !photo.Finish())
        {
            // The sky has the photo's place for a moment, and the photo's last change no picture.
            Dispatcher.Add(() => SelectNotification(notification));
            return;
        }

        Log.Info($"NotificationProvider.SelectNotification: {notification}");
        var hasMoved = notification.Location is { } place && ServiceInitializer.Instance<ISkyCore>() is { LocationProvider: var here }
            && PlaceVisit.MoveTo(place, here);
        if (navigation.TopPanel is { IsMinimized: false })
            navigation.BackToMainScreen(completion: Select);
        else
            Select();

        void Select()
        {
            if (hasMoved)
                PlaceVisit.Tell("REMINDER_PLACE_NOTICE");

            // A chosen satellite holds the clock to the days for which its orbit is known.
            selector.Selection?.SelectedObject = null;
            if (notification.ConnectedEvent is { } its)
                selector.Select(its, notification.Param, now: false);
            else if (notification is { ObjectKey: null, EventKey: null })
                selector.Select(notification.RaDec, notification.Scale, notification.Param);
            else
                selector.Select(notification.ConnectedObject, notification.Param, now: false);
        }
    }

    private void OnLocalNotificationReceived(object? sender, NotificationEventArgs args)
    {
        Log.Info("NotificationProvider.OnLocalNotificationReceived: " + args.Json);
        if (args.Dict == null)
            return;
        var statistics = ServiceInitializer.Instance<INotificationsAggregator>();
        if (Notification.FromUserInfo(args.Dict, _calendar, _objects) is not { } reminder)
        {
            statistics?.LogLocalNotificationError();
            return;
        }

        statistics?.LogLocalNotificationOpen(reminder);
        _tapped.Enqueue(reminder);
        if (_tapped.Count == 1)
            Dispatcher.Add(ShowTapped());
    }

    /// <summary>One after the other, each as soon as nothing else is being asked.</summary>
    private IEnumerator ShowTapped()
    {
        while (_tapped.TryPeek(out var reminder))
        {
            if (ServiceInitializer.Instance<IReminderAlertController>() is not { } dialogs
                || ServiceInitializer.Instance<ISelector>() == null || ServiceInitializer.Instance<NavigationManager>() is not { } navigation)
            {
                yield return Wait.RealSeconds(1);
                continue;
            }

            if (dialogs.IsAnyOpened || dialogs.IsAnyAnimating || navigation.IsTransitInProgress)
            {
                yield return null;
                continue;
            }

            _tapped.Dequeue();
            reminder.FindSubject(_calendar, _objects);

            // One that came due before this start may still speak the language of the last.
            reminder.Name = NewName(reminder) ?? reminder.Name;
            dialogs.CreateLocalNotification(reminder, isWanted =>
            {
                if (!isWanted)
                    return;
                if (SceneObject.FindAny<InterfaceScript>() is { } shell)
                    shell.AfterDirectionSelection(() => ShowOnBareSky(reminder, navigation));
                else
                    ShowOnBareSky(reminder, navigation);
            });
        }
    }

    /// <summary>The title of a minimized card would stand below a sky that isn't its own.</summary>
    private void ShowOnBareSky(Notification reminder, NavigationManager navigation)
    {
        if (navigation.TopPanel is { IsMinimized: true })
            navigation.BackToMainScreen(completion: () => SelectNotification(reminder));
        else
            SelectNotification(reminder);
    }
}
