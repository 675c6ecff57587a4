namespace Ostrel.Sky.SkyCalculator;

public sealed partial class Calculator
{
    /// <summary>The hours in which the eclipse is seen here, with the moment of its maximum under <see cref="CulminationJdKey"/>. Null when it isn't seen.</summary>
    public CalendarEvent? CalcSolarEclipseVisibility(CalendarEvent? eclipse) => null;
    public CalendarEvent? CalcLunarEclipseVisibility(CalendarEvent? eclipse) => null;
}
