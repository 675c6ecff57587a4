namespace Ostrel.Sky;

/// <summary>Julian dates.</summary>
public readonly record struct TimePeriodInterval(double StartJd, double EndJd);
