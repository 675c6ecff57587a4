namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Finds the moments and places of which a curve consists.</summary>
/// <remarks>Belongs to the main thread. The lists that it gives are its own and change with the next question.</remarks>
public interface ISkyCurveCalculator
{
    /// <summary>The curve keeps its place over the horizon; otherwise among the stars.</summary>
    bool IsHorizontal { get; }

    /// <summary>Set before it is prepared, for a body too faint for copies: a line with dates shows its next months.</summary>
    bool IsLine { get; set; }

    /// <summary>By what it was prepared.</summary>
    CurveLayout Layout { get; }

    /// <summary>Settles span and density. Before all else, and again when the settings or the field of view have changed.</summary>
    void Prepare(double time, PointFrequency frequency, AstronomyTimeZoneInfo timeZone);

    /// <summary>The same for an earlier clock and view.</summary>
    void Prepare(CurveLayout layout, PointFrequency frequency, AstronomyTimeZoneInfo timeZone);

    /// <summary>Where copies of the body stand, on the screen and a little beyond.</summary>
    /// <param name="currentJd">The clock of the sky.</param>
    /// <param name="skipCurrent">Without those that would touch the body itself.</param>
    IReadOnlyList<SkyCurvePosition> CalculateVisibleTimes(double currentJd, bool skipCurrent);

    /// <summary>The whole curve at even distances in time, for its line.</summary>
    IReadOnlyList<SkyCurvePosition> CalculateTimes(double currentJd, int maxCount);

    SkyCurveState UpdateState(double currentJd, bool showOnlyAboveHorizon);

    /// <summary>Copies that overlap lie behind each other, the nearest to this moment in front.</summary>
    double? OrderByJd { get; }

    void Reset();

    /// <summary>Up to where the line is drawn: a little beyond the last copy.</summary>
    double LastPointJd(double currentJd, IReadOnlyList<SkyCurvePosition> positions);
}
