/*
 * Opens the dialog that picks a date, a time or both. The three public methods differ in drum
 * mode, text mode, limits and whether the mode may be switched, and leave the rest to Pick.
 * CreateDateTimeAlert shows the dialog and ties its buttons to the completion handler.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Dates and times.
public sealed partial class AlertController
{
    public void SetTime(SkyParams param, AlertDateTimeCompletionHandler? completion, bool isNow) =>
        Pick("SetTime", param, completion, isNow, null, null, false, DrumMode.Time, AlertSetDateTimeTextMode.DateTime);

    public void SetDate(SkyParams param, AlertDateTimeCompletionHandler? completion, bool isNow, SkyParams? min, SkyParams? max) =>
        Pick("SetDate", param, completion, isNow, min, max, false, DrumMode.Date, AlertSetDateTimeTextMode.Date);

    public void SetDateTime(SkyParams param, bool allowToSwitch, AlertDateTimeCompletionHandler? completion, bool isNow, SkyParams? min, SkyParams? max) =>
        Pick("SetDateTime", param, completion, isNow, min, max, allowToSwitch, DrumMode.DateAndTime, AlertSetDateTimeTextMode.DateTime);

    private void Pick(string type, SkyParams param, AlertDateTimeCompletionHandler? completion, bool isNow,
        SkyParams? min, SkyParams? max, bool allowToSwitch, DrumMode mode, AlertSetDateTimeTextMode textMode)
    {
        if (CreateDateTimeAlert(type, completion, min, max) is not { } alert)
        {
            // The caller is answered even if no dialog opened: not accepted, its own time back,
            // and true for "now" whatever it passed.
            completion?.Invoke(false, param, true);
            return;
        }

        alert.DrumModeChanger = allowToSwitch;
        (alert.Mode, alert.TextMode) = (mode, textMode);
        alert.JDTimePick = param;
        alert.IsNow = isNow;
    }

    private AlertSetDateTime? CreateDateTimeAlert(string type, AlertDateTimeCompletionHandler? completion, SkyParams? min, SkyParams? max)
    {
        // Declared ahead of the call because the lambda reads the picked time from it when a
        // button is pressed.
        AlertSetDateTime? alert = null;
        alert = AlertManager?.ShowCustomAlert(type, Templates + "AlertSetDateTime",
            action => completion?.Invoke(action == Alert.ButtonOk, alert!.JDTimePick, alert.IsNow)) as AlertSetDateTime;
        alert?.SetTimeLimits(Limit(min), Limit(max));
        return alert;

        // A missing limit stays null; one without a time zone is taken as UTC.
        static AstroDate? Limit(SkyParams? limit) => limit is { } at ? new AstroDate(at.Jd, at.TimeZone ?? AstronomyTimeZoneInfo.Utc) : null;
    }
}
