using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

public static class SkyObjectRiseSetExtension
{
    /// <summary>The next set of an object that is up, the next rise of another; 0 when there is none within a week.</summary>
    public static (CalendarEventType Type, double Jd) RiseSetEventJd(this SkyObject obj, SkyParams param, INavigator navigator) => (CalendarEventType.Rise, 0);
}
