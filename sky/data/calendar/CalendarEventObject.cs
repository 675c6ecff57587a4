namespace Ostrel.Sky.SkyCalculator;

/// <summary>An object that takes part in an event.</summary>
/// <param name="Number">Its id among its kind.</param>
public sealed record CalendarEventObject(SkyObjectType Type, int Number);
