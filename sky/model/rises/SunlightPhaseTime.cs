namespace Ostrel.Sky;

/// <summary>Julian dates; 0 is what doesn't happen.</summary>
public readonly record struct SunlightPhaseTime(double StartDate, double EndDate)
{
    /// <summary>Days.</summary>
    public double Duration => Math.Abs(EndDate - StartDate);

    public TimeSpan DurationTimeSpan => AstroDate.Convert(new AstroDate(StartDate, AstronomyTimeZoneInfo.Utc)) is { } start
        && AstroDate.Convert(new AstroDate(EndDate, AstronomyTimeZoneInfo.Utc)) is { } end
        ? end - start : TimeSpan.Zero;
}
