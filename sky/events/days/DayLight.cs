namespace Ostrel.Sky.Calendar;

/// <summary>Moon and light of one day, as a worker has found them.</summary>
internal sealed record DayLight(MoonFullInfo Moon, VisibilityInfo Visibility);
