namespace Ostrel.NoctovaPro;

/// <summary>A day of the calendar, for others.</summary>
public sealed class SharingCalendar : BaseSharing;
