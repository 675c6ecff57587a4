using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>
/// A curve whose moments lie on a grid of even steps: at the same clock time of each day, for instance. Of these it takes as many as have room.
/// </summary>
/// <remarks>The span is settled once, so the curve stays when the clock moves along it.</remarks>
/// <param name="solarObject">The body.</param>
/// <param name="period">Length in days.</param>
/// <param name="minTimeStep">Days between the moments of the grid.</param>
/// <param name="isHorizontal">The curve keeps its place over the horizon; otherwise among the stars.</param>
public partial class FixedStepCalculator(SolarObject solarObject, double period, double minTimeStep, bool isHorizontal) : ISkyCurveCalculator
{
    protected const double Millisecond = 1.1574074074074074e-8;

    // A body whose size has changed by more has left too much room between its copies, or too little.
    private const double MaxScaleRate = 1.5, MinScaleRate = 0.95;
    private const double Minute = 1 / 1440.0;

    // Points for a date on a line, which needs three times as many at the usual density.
    private const float DateSize = 10;

    // Diameters between two copies that seem to touch.
    private const double Touching = 1.15;

    public bool IsHorizontal => isHorizontal;
    public bool IsLine { get; set; }
    public CurveLayout Layout { get; private set; }
    public virtual double? OrderByJd => null;

    protected SolarObject SolarObject => solarObject;
    protected PointFrequency Frequency { get; private set; }
    protected AstronomyTimeZoneInfo TimeZone { get; private set; } = AstronomyTimeZoneInfo.Utc;

    /// <summary>The clock when the curve was prepared.</summary>
    protected double Time => Layout.Jd;
    protected double StartJd { get; private set; }
    protected double FinishJd => StartJd + Math.Min(_gridEnd * MinTimeStep, period);

    /// <summary>Days.</summary>
    protected double MinTimeStep { get; private set; }

    /// <summary>Of the last answer; null before the first one.</summary>
    protected double? LastJd { get; private set; }

    protected static IViewer Viewer => SkyCoreBase.Viewer!;
    protected static INavigator Navigator => SkyCoreBase.Navigator!;

    // Pixels for a tangent of 1.
    private static double ScreenScale => Viewer.Height / Viewer.Tan;

    public void Prepare(double time, PointFrequency frequency, AstronomyTimeZoneInfo timeZone) =>
        Prepare(new CurveLayout(time, ScreenScale, IsLine ? DateSize * Utils.PixelScale(1) : Viewer.GlobeSize(solarObject, time), IsLine), frequency, timeZone);

    public virtual void Prepare(CurveLayout layout, PointFrequency frequency, AstronomyTimeZoneInfo timeZone)
    {
        (Layout, IsLine, Frequency, TimeZone) = (layout, layout.IsLine, frequency, timeZone);
        (StartJd, MinTimeStep) = (FindStart(Time), minTimeStep);
        Reset();
        var (border, pixels) = (PixelBorder(frequency), layout.CopySize);
        (_spacing, _touching) = (Room(border + pixels), Room(Math.Min(border, 0) + (pixels * Touching)));
        MinTimeStep = FindStep(minTimeStep);
        if (IsPart)
            StartJd = Time - (MostPlaces / 2 * MinTimeStep);
        KeepGrid();
        _gridEnd = IsLine ? FindReturn() : GridCount;
    }

    public SkyCurveState UpdateState(double currentJd, bool showOnlyAboveHorizon)
    {
        if (LastJd is not { } last)
            return SkyCurveState.None;
        if (!IsCurveInRelevantState(last, currentJd) || (IsPart && (currentJd < StartJd || currentJd > FinishJd)))
            return SkyCurveState.NotRelevant;
        if (showOnlyAboveHorizon && !_isVisibleAboveHorizon)
            return SkyCurveState.NotVisible;
        var rate = ScreenScale / Layout.Scale;
        return rate > MaxScaleRate ? SkyCurveState.NeedRedraw : rate < MinScaleRate ? SkyCurveState.ForceRedraw : SkyCurveState.Ready;
    }

    public double LastPointJd(double currentJd, IReadOnlyList<SkyCurvePosition> positions)
    {
        if (positions.Count == 0)
            return double.MaxValue;
        var last = positions[^1].Jd;
        var beyond = positions.Count > 1 ? 2 * (last - positions[^2].Jd) : MinTimeStep;

        // No gap at the end of the curve, which may meet its beginning there.
        return FinishJd < last + (2 * beyond) ? FinishJd : last + beyond;
    }

    /// <summary>Where the span begins.</summary>
    protected virtual double FindStart(double time) => time;

    /// <summary>A finer grid where the usual one is too coarse.</summary>
    protected virtual double FindStep(double step) => step;

    protected virtual bool IsCurveInRelevantState(double lastJd, double currentJd) => Math.Abs(lastJd - currentJd) < Minute;

    /// <summary>Pixels between the rims of two copies.</summary>
    protected virtual double PixelBorder(PointFrequency frequency) => frequency switch
    {
        PointFrequency.Low => 4 * Layout.CopySize,
        PointFrequency.Medium => 2 * Layout.CopySize,
        PointFrequency.High => 4,
        _ => throw new ArgumentOutOfRangeException(nameof(frequency)),
    };

    /// <summary>The square of half so many pixels where the body is farthest.</summary>
    private double Room(double pixels)
    {
        var largest = 0.0;
        for (var k = 0; k < 4; k++)
        {
            var distance = solarObject.GetPosition(StartJd + (k * period / 4), Navigator).Length;
            largest = Math.Max(largest, SkyUtils.RadiusByPixelSize(Layout.Scale, 1, distance, pixels));
        }
        return largest * largest;
    }
}
