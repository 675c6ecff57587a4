namespace Ostrel.NoctovaPro.Notifications;

/// <summary>What happens at the moment of a reminder. The numbers are stored.</summary>
public enum NotificationType
{
    Default = 0,
    Event = 1,
    Object_Custom = 2,
    Object_Rise = 3,
    Object_Set = 4,
    Object_Max = 5,
    VisibleTonightVisibilityStart = 6,
    VisibleTonightVisibilityEnd = 7,
    FirstTotalDarknessStart = 8,
    FirstTotalDarknessEnd = 9,
    SecondTotalDarknessStart = 10,
    SecondTotalDarknessEnd = 11,
    CivilTwilightMorningStart = 12,
    CivilTwilightEveningEnd = 13,
    NauticalTwilightMorningStart = 14,
    NauticalTwilightEveningEnd = 15,
    AstronomicalTwilightMorningStart = 16,
    AstronomicalTwilightEveningEnd = 17,
}
