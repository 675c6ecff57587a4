namespace Ostrel.Sky.SkyCalculator;

public static class CalendarEventExtensions_Visibility
{
    /// <summary>The hours that were stored with the event; null when there are none.</summary>
    public static EventVisibility.Info? VisibilityInfo(this CalendarEvent e) =>
        EventVisibility.Info.Parse(e.AssociatedInfo.GetValueOrDefault(EventVisibility.VisibilityKey) as IReadOnlyDictionary<string, object?>);
}
