namespace Ostrel.Sky;

/// <summary>A twilight on both sides of a day, with the Sun's place at each bound.</summary>
public readonly record struct MorningEveningPeriodData(PositionData MorningStart,
    PositionData MorningFinish, PositionData EveningStart, PositionData EveningFinish);
