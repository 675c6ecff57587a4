using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

// Moments as links that lead under their sky.
public static partial class CalendarInfoBlockHelper
{
    /// <summary>How long the Sun is up between two midnights. In the far north it may set after the second one, as it did after the first.</summary>
    public static string DayDuration(VisibilityInfo info, LocalDaySpan day)
    {
        const double AllDay = 0.001;
        if (!info.IsSunAboveHorizon)
            return FormatUtils.TimeToString(0, 0);
        var sun = info.SunAppearance;
        var length = (sun.Set == 0 ? day.End : Math.Min(sun.Set, day.End)) - (sun.Rise == 0 ? day.Start : Math.Max(sun.Rise, day.Start));
        if (info.EarlySunset != 0)
            length += info.EarlySunset - day.Start;
        if (info.LateSunrise != 0)
            length += day.End - info.LateSunrise;
        var minutes = Math.Abs(length - 1) < AllDay ? 24 * 60 : (int)Math.Round(length * 24 * 60);
        return FormatUtils.TimeToString(minutes / 60, minutes % 60);
    }

    /// <param name="fullInfo">Also times of the days beside this one, marked as such.</param>
    public static TextType GetHrefType(double jd, LocalDaySpan day, bool fullInfo)
    {
        if (!fullInfo)
            return jd < day.Start || jd > day.End ? TextType.Dash : TextType.TextHref;
        if (jd < day.Before.Start || jd > day.After.After.End)
            return TextType.Dash;
        return jd >= day.End ? TextType.PlusOneHref : jd < day.Start ? TextType.MinusOneHref : TextType.TextHref;
    }

    /// <param name="isRise">Points the arrow up or down; null for none.</param>
    public static void SetHrefText(CalendarTimeControl control, double jd, LocalDaySpan day, IndexedHrefClickedHandler? clicked,
        IndexedHrefClickedHandler? pressed, NotificationType type, bool fullInfo, bool? isRise)
    {
        var textType = GetHrefType(jd, day, fullInfo);
        if (textType == TextType.Dash)
        {
            control.Init(TextType.Dash, "", isRise);
            return;
        }

        var param = new SkyParams(jd, day.Day);
        (control.HrefClicked, control.HrefPressed) = (() => clicked?.Invoke(param, type), () => pressed?.Invoke(param, type));
        control.Init(textType, AstroDateFormatter.FormatTime(param.Date(), DateTimeFormatterStyle.Short), isRise);
    }
}
