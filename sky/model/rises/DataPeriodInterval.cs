namespace Ostrel.Sky;

public readonly record struct DataPeriodInterval(PositionData Start, PositionData End);
