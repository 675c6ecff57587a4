namespace Ostrel.Sky.SkyCalculator;

public static class CalendarEventTypeExtensions
{
    public static bool IsEclipse(this CalendarEventType type) => type.IsLunarEclipse() || type.IsSolarEclipse();
    public static bool IsLunarEclipse(this CalendarEventType type) =>
        type is >= CalendarEventType.TotalLunarEclipse and <= CalendarEventType.PenumbralLunarEclipse;
    public static bool IsSolarEclipse(this CalendarEventType type) =>
        type is >= CalendarEventType.TotalSolarEclipse and <= CalendarEventType.HybridSolarEclipse;

    /// <summary>Eclipses and occultations: each place has its own hours, or none.</summary>
    public static bool DependsOnPlace(this CalendarEventType type) => type.IsEclipse() || type == CalendarEventType.Occultation;
}
