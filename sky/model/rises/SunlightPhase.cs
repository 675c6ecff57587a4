namespace Ostrel.Sky;

public enum SunlightPhase
{
    AstronomicalTwilightMorning, AstronomicalTwilightEvening, NauticalTwilightMorning, NauticalTwilightEvening, CivilTwilightMorning, CivilTwilightEvening,
    BlueHourMorning, BlueHourEvening, GoldenHourMorning, GoldenHourEvening,
}
