using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Dialogs in which the user turns to a date or a time.</summary>
/// <remarks>While another dialog is open the completion comes at once, without success and with the moment that was given.</remarks>
public interface IDateTimeAlertController : IBaseAlertController
{
    void SetTime(SkyParams param, AlertDateTimeCompletionHandler? completion, bool isNow);
    void SetDate(SkyParams param, AlertDateTimeCompletionHandler? completion, bool isNow, SkyParams? min, SkyParams? max);

    /// <param name="allowToSwitch">The user may turn to the date alone or the time alone.</param>
    void SetDateTime(SkyParams param, bool allowToSwitch, AlertDateTimeCompletionHandler? completion, bool isNow, SkyParams? min, SkyParams? max);
}
