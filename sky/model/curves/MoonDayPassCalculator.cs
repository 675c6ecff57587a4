using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The way of the Moon over the sky in one day. At the highest density its pictures overlap, so that the lit parts stand side by side.</summary>
public sealed class MoonDayPassCalculator(SolarObject solarObject) : DayPassCalculator(solarObject)
{
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();
    private double _orderByJd;

    public override double? OrderByJd => Frequency == PointFrequency.High ? _orderByJd : null;

    public override void Prepare(CurveLayout layout, PointFrequency frequency, AstronomyTimeZoneInfo timeZone)
    {
        base.Prepare(layout, frequency, timeZone);
        _orderByJd = _objects?.Sun is { } sun && SolarObject.PhaseAngle(sun, StartJd, Navigator) <= 0 ? FinishJd : StartJd;
    }

    protected override double PixelBorder(PointFrequency frequency)
    {
        if (frequency != PointFrequency.High || _objects?.Sun is not { } sun)
            return base.PixelBorder(frequency);
        var lit = SolarObject.Illumination(sun, Time, Navigator);
        if (lit >= 0.1)
            lit = lit < 0.5 ? 0.6 - (0.2 * lit) : 1 - lit;
        return -Layout.CopySize * lit;
    }
}
