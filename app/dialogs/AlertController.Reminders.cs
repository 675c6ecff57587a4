/*
 * Opens the dialogs that create, edit and delete reminders, and those that explain why one can't
 * be made. CreateReminderForSave goes furthest: when its dialog succeeds, it logs, remembers the
 * lead time and calls Save, which hands automatic reminders to one provider and the others to
 * another. Both ways end in TellSaved, whose notice says whether the reminder was stored.
 * CreateReminder and EditReminder don't call Save, but report the outcome to their caller.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Around reminders.
public sealed partial class AlertController
{
    /// <summary>
    /// Looked up at each use; where none is registered, the calls with ?. log nothing.
    /// </summary>
    private static INotificationsAggregator? Statistics => ServiceInitializer.Instance<INotificationsAggregator>();

    /// <summary>Without a store no reminder would ever come, so none can be made.</summary>
    public void CreateReminderForSave(Notification notification, INavigationPanel? panel, ReminderSource source)
    {
        if (ServiceInitializer.Instance<INotificationProvider>() is not { } provider)
            return;
        // A single reminder must lie after the current time, and one for exactly now is refused
        // too. The time manager's clock is used if there is one, else TimeUtils. Automatic
        // reminders skip this test.
        if (!notification.IsAutomatic && notification.Param.Jd <= (ServiceInitializer.Instance<ITimeManager>()?.NowJd ?? TimeUtils.GetNowJD()))
        {
            NotificationBellDisabled();
            return;
        }

        Statistics?.LogOpeningOfNotificationAlert(notification, panel, source);

        // The next reminder begins with the lead time that was last chosen. One that only was too short for it changes nothing.
        var settings = ServiceInitializer.Instance<IReminderSettings>();
        // The lead time with which the dialog starts. The lambda below captures the variable, not
        // its value, so it sees what is assigned after Init.
        var begun = notification.AlertTime;
        var alert = CreateReminderAlert("CreateReminder", notification.IsAutomatic, success =>
        {
            if (!success)
                return;
            Statistics?.LogCreationOfNotification(notification, panel, source);
            if (TutorialOf(source) is { } tutorial)
                ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial(tutorial, completeRestricted: false);
            // Say the stored lead is 60 and LongestLead gives 30 for this reminder: begun becomes
            // 30, so accepting it untouched keeps 60 in the settings, while choosing 15 stores 15.
            if (notification.AlertTime != begun)
                settings?.OffsetReminder.Value = (float)notification.AlertTime;
            Save(notification, provider);

            // Once this dialog is gone.
            Dispatcher.Add(CheckRemainderPermission);
        });
        // Nothing was opened, so nothing is saved, and the notification keeps its own lead time.
        if (alert == null)
            return;
        // The order matters: the stored lead goes in first, LongestLead then fits it to this
        // notification, and Init gives the result to the dialog.
        if (settings != null)
            notification.AlertTime = settings.OffsetReminder.Value;
        notification.AlertTime = alert.LongestLead(notification);
        alert.Init(notification, true);

        // The dialog may have rounded it.
        begun = alert.Notification.AlertTime;
    }

    /// <summary>
    /// Has the same dialog as CreateReminderForSave, but leaves the lead time and the storing to
    /// others. Where no dialog opens, the handler hears false at once.
    /// </summary>
    public void CreateReminder(Notification notification, AlertCompletionHandler completion)
    {
        if (CreateReminderAlert("CreateReminder", notification.IsAutomatic, completion) is { } alert)
            alert.Init(notification, true);
        else
            completion(false);
    }

    public void EditReminder(Notification notification, AlertCompletionHandler? completion)
    {
        var alert = CreateReminderAlert("EditReminder", notification.IsAutomatic, success =>
        {
            // Tested before IsEdited is set below, so that only the first successful edit is
            // logged.
            if (success && !notification.IsEdited)
                Statistics?.LogFirstEditingNotification(notification);
            // Once true it stays true: a later edit that is cancelled gives true | false.
            notification.IsEdited |= success;
            completion?.Invoke(success);
        });
        if (alert == null)
            completion?.Invoke(false);
        else
            alert.Init(notification, false);
    }

    public void CreateLocalNotification(Notification notification, AlertCompletionHandler completion)
    {
        if (AlertManager?.ShowCustomAlert("CreateLocalNotification", Templates + "AlertLocalNotification", Answer(completion)) is AlertLocalNotification alert)
            alert.Init(notification);
        else
            completion(false);
    }

    public void CheckRemainderPermission()
    {
        // A desktop has no say in it, so that mostly nothing happens.
        if (!Platform.Permission(Permission.Notifications))
            Settings("NotificationPermission", null, "NOTIFICATION_PERMISSION_ALERT_MESSAGE",
                "NOTIFICATION_PERMISSION_ALERT_OK", "NOTIFICATION_PERMISSION_ALERT_CANCEL", null);
    }

    /// <summary>
    /// Only asks and logs: taking the reminder away is up to the handler. Without an AlertManager
    /// the handler isn't called.
    /// </summary>
    public void DeleteReminder(Notification notification, AlertCompletionHandler? completion) =>
        AlertManager?.ShowAlert("DeleteReminder", Localization.Localize("NOTIFICATION_DELETE_TITLE"), Localization.Localize("NOTIFICATION_DELETE_TEXT"),
            Localization.Localize("NOTIFICATION_DELETE_OK"), Localization.Localize("NOTIFICATION_DELETE_CANCEL"), Answer(isWanted =>
            {
                if (isWanted)
                    Statistics?.LogDeletingNotification(notification);
                completion?.Invoke(isWanted);
            }));

    public void DeleteAutoRemindersWithGpsLocation(AlertCompletionHandler completion) =>
        Ask("DeleteAutoRemindersWithGpsLocation", "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_TITLE",
        "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_TEXT", "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_OK", "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_CANCEL", completion);

    public void NotificationBellDisabled() =>
        AlertManager?.ShowAlertOk("AlertOk", Text("NOTIFICATION_FORBIDDEN_ALERT_TITLE"), Text("NOTIFICATION_FORBIDDEN_ALERT_MESSAGE"), null);

    public void ChangeTimeLocationAlert(AlertCompletionHandler completion) => Ask("NotificationSelected", "NOTIFICATION_SELECTED_ALERT_TITLE",
        "NOTIFICATION_SELECTED_ALERT_MESSAGE", "NOTIFICATION_SELECTED_ALERT_OK", "NOTIFICATION_SELECTED_ALERT_CANCEL", completion);

    public void SelectNoPassesObjectAlert(SkyObject skyObject, AlertCompletionHandler completion)
    {
        var title = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetTitle((skyObject.Type, skyObject.Id));
        // A satellite takes the number of days from its list of passes. Other objects take the
        // provider's default period, or 30 days where no provider is registered.
        var days = Satellite.Of(skyObject) != null
            ? BasePassesList.KnownDaysOf(skyObject, TimeUtils.GetNowJD())
            : ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()?.DefaultJdPeriod ?? 30;
        // With no days to name there is no question to ask, so the dialog has only OK, and closing
        // it answers false.
        if (days == 0)
        {
            // Nobody knows whether there are passes, nor where it is to be shown.
            AlertManager?.ShowAlertOk("NotificationSelected", title, Localization.Localize("PASSES_NO_ORBIT"), _ => completion(false));
            return;
        }

        // With 30 days, "30" takes the place of %{RT_DAYS}. A missing title removes its
        // placeholder, as Replace does with null.
        var text = Text("NOTIFICATION_SELECTED_ALERT_NO_PASSES_MESSAGE").Replace("%{RT_DAYS}", StringOf(days), StringComparison.Ordinal)
            .Replace("%{RT_object}", title, StringComparison.Ordinal);
        AlertManager?.ShowAlert("NotificationSelected", Text("NOTIFICATION_SELECTED_ALERT_TITLE"), text,
            Text("NOTIFICATION_SELECTED_ALERT_OK"), Text("NOTIFICATION_SELECTED_ALERT_CANCEL"), Answer(completion));
    }

    /// <summary>
    /// Both templates must carry an AlertReminder. The cast gives null for another class just as
    /// for a dialog that wasn't shown, and the callers treat the two alike.
    /// </summary>
    private AlertReminder? CreateReminderAlert(string type, bool isAutomaticReminder, AlertCompletionHandler completion) =>
        AlertManager?.ShowCustomAlert(type, Templates + (isAutomaticReminder ? "AlertAutoReminder" : "AlertReminder"), Answer(completion)) as AlertReminder;

    /// <summary>
    /// Relies on the order of the enum: sources up to TimeMachine_Events give the first tutorial,
    /// those after it up to EventTime_Visibility_Circle the second, later ones none. A new source
    /// has to be placed with that in mind.
    /// </summary>
    private static string? TutorialOf(ReminderSource source) => source switch
    {
        <= ReminderSource.TimeMachine_Events => "Tutorial10",
        <= ReminderSource.EventTime_Visibility_Circle => "Tutorial11",
        _ => null,
    };

    /// <summary>
    /// The notice waits for the storing in both branches: an automatic reminder reports through the
    /// callback of AddOrUpdate, any other through provider.Saved.
    /// </summary>
    private static void Save(Notification notification, INotificationProvider provider)
    {
        var automatic = ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>();
        // The first pass is looked up by the object's key among the actual notifications. If none
        // has that key, the pattern fails and the notice goes without a date.
        if (notification.IsAutomatic)
        {
            // It may be too late for the next pass: the notice says when the first reminder comes.
            automatic?.AddOrUpdate(notification, _ => TellSaved(Folders.Failure == null,
                automatic.ActualNotifications.LastOrDefault(its => its.Template.ObjectKey == notification.ObjectKey) is { Template: not null } its
                    ? NotificationsList.NextPass(its.Template, its.Notifications) : null));
            return;
        }

        provider.Add(notification);
        automatic?.UpdateNotifications(null);
        TellStored(provider);
    }

    /// <summary>The disk may have refused it: then it comes in this run only.</summary>
    private static async void TellStored(INotificationProvider provider) => TellSaved(await provider.Saved, null);

    /// <summary>
    /// Shows the closing notice. A reminder that isn't automatic comes with null for firstPass, and
    /// then no date is added.
    /// </summary>
    private static async void TellSaved(bool isStored, Notification? firstPass)
    {
        var isAlwaysTold = await Service.Notification.NotificationScript.TellsWhenClosed();
        // Failed storing comes first: with isStored false the text is REMINDER_NOT_STORED,
        // whatever isAlwaysTold says. Otherwise isAlwaysTold decides whether the text adds that
        // the program must stay open.
        var text = Text(!isStored ? "REMINDER_NOT_STORED" : isAlwaysTold ? "REMINDER_SAVED" : "REMINDER_SAVED_WHILE_OPEN");
        // Built from the inside out: date and time are filled into DATE_TIME, and the result into
        // the sentence around it. Both are formatted with the lead time, as the notice names the
        // reminder and not the pass. A Julian date of zero or less counts as no pass.
        if (firstPass is { Param.Jd: > 0, AlertTime: var lead })
            text += "\n" + Localization.Localize("REMINDER_ALERT_INTERVAL", "alerts").Replace("%{RT_DATE_TIME}",
                Localization.Localize("DATE_TIME").Replace("%{RT_DATE}", firstPass.FormatDate(lead), StringComparison.Ordinal)
                    .Replace("%{RT_TIME}", firstPass.FormatTime(lead, false), StringComparison.Ordinal), StringComparison.Ordinal);
        ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, text, null, needRefresh: true, null);
    }
}
