using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Notifications;

public partial class Notification
{
    /// <summary>Whether an object rises, sets or stands highest at a moment, within a second.</summary>
    public static NotificationType GetNotificationType(SkyObject obj, double jd, INavigator navigator)
    {
        var next = SkyObjectCalculator.GetNextAppearance(obj, navigator, jd - AstroConstants.Second, jd + 1);
        return IsNow(next.Rise) ? NotificationType.Object_Rise
            : IsNow(next.Set) ? NotificationType.Object_Set
            : IsNow(next.Max) ? NotificationType.Object_Max
            : NotificationType.Object_Custom;

        bool IsNow(double moment) => Math.Abs(moment - jd) < AstroConstants.Second;
    }
}
