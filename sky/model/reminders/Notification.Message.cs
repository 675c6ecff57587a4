using Ostrel.Service.Notification;

namespace Ostrel.NoctovaPro.Notifications;

public partial class Notification
{
    /// <summary>What the desktop shows. Its texts are those of the language that is active now.</summary>
    /// <param name="fireDate">When it is shown, in UTC.</param>
    /// <param name="note">What else is to be said, on a line of its own.</param>
    public LocalNotification Local(DateTime fireDate, string? note = null)
    {
        // Names come last: one may hold a mark of ours.
        var (title, body) = (Localization.Localize("LOCAL_NOTIFICATION_TITLE"), Localization.Localize("LOCAL_NOTIFICATION_BODY"));
        if (HasOpenAppMessage)
            body += "\n" + Localization.Localize("LOCAL_NOTIFICATION_OPEN_APP_TO_UPDATE_PASSES_NOTIFICATIONS");
        if (note != null)
            body += "\n" + note;
        body = body.Replace("%{RT_TIME}", FormatMoment(fireDate), StringComparison.Ordinal)
            .Replace("%{RT_LOCATION}", FormatLocation(), StringComparison.Ordinal);
        return new(Id, fireDate, Named(body), Named(title), UserInfo);

        string Named(string text) => text.Replace("%{RT_NAME}", Name, StringComparison.Ordinal);
    }

    /// <summary>"0:08" alone would be taken for today.</summary>
    private string FormatMoment(DateTime fireDate)
    {
        var (moment, told) = (new AstroDate(Param.Jd, Zone), new AstroDate(AstroDate.Convert(fireDate)?.Jd ?? Param.Jd, Zone));
        return (moment.Year, moment.Month, moment.Day) == (told.Year, told.Month, told.Day)
            ? AstroDateFormatter.FormatTime(moment, DateTimeFormatterStyle.Short)
            : FormatFullDate();
    }
}
