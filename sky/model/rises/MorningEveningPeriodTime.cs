namespace Ostrel.Sky;

/// <summary>A twilight on both sides of a day. Julian dates; 0 is what doesn't happen.</summary>
public readonly record struct MorningEveningPeriodTime(double MorningStartJd, double MorningFinishJd, double EveningStartJd, double EveningFinishJd);
