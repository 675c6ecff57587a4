using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <inheritdoc/>
public sealed class SkyCurveFactory : ISkyCurveFactory
{

    // Days.
    private const double Year = 365, LongestPath = 3650, Orbit = 27, SixMinutes = 1 / 240.0;

    // In which the Moon comes back to the same hour of its own day, and to nearly the same height.
    private const double LunarDay = 1490.5 / 1440, SCurveDay = 1481 / 1440.0;

    // In steps of a day the longest path has as many points as a year.
    private const double LongestStep = 10;

    private static readonly SkyCurveType[] _none = [], _usual = [SkyCurveType.Analemma, SkyCurveType.DayPass, SkyCurveType.RaDec],
        _ofMoon = [SkyCurveType.Analemma, SkyCurveType.MoonSCurve, SkyCurveType.DayPass, SkyCurveType.RaDec];

    public static bool IsSun(SkyObject? obj) => obj is { Type: SkyObjectType.Planet, Id: BodyId.Sun };
    public static bool IsMoon(SkyObject? obj) => obj is { Type: SkyObjectType.Planet, Id: BodyId.Moon };

    public IReadOnlyList<SkyCurveType> SupportedCurves(SkyObject? obj) => obj switch
    {
        _ when IsMoon(obj) => _ofMoon,
        SolarObject { Type: SkyObjectType.Planet } planet => planet.IsMoon || planet.Id is BodyId.Earth or BodyId.Pluto ? _none : _usual,
        SolarObject { Type: SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet } => _usual,
        _ => _none,
    };

    public ISkyCurveCalculator? CreateCalculator(SkyCurveType type, SolarObject obj) => type switch
    {
        SkyCurveType.Analemma when IsMoon(obj) => new FixedStepCalculator(obj, Orbit, LunarDay, isHorizontal: true),
        SkyCurveType.Analemma => new FixedStepCalculator(obj, IsSun(obj) ? Year : Math.Min(Period(obj), Year), 1, isHorizontal: true),
        SkyCurveType.DayPass => IsMoon(obj) ? new MoonDayPassCalculator(obj) : new DayPassCalculator(obj),
        SkyCurveType.MoonSCurve => IsMoon(obj) ? new FixedStepCalculator(obj, Orbit, SCurveDay, isHorizontal: true) : null,
        SkyCurveType.RaDec when IsMoon(obj) => new FixedStepCalculator(obj, Orbit, SixMinutes, isHorizontal: false),
        SkyCurveType.RaDec when IsSun(obj) => new FixedStepCalculator(obj, Year, 1, isHorizontal: false),
        SkyCurveType.RaDec => new FixedStepCalculator(obj, Math.Min(Period(obj), LongestPath),
            Math.Clamp(Math.Floor(Period(obj) / Year), 1, LongestStep), isHorizontal: false),
        _ => throw new ArgumentOutOfRangeException(nameof(type), $"Renderer for {type} and {obj.Type}:{obj.Id} is not implemented"),
    };

    /// <summary>Days of one orbit. What never comes back counts as very slow.</summary>
    private static double Period(SolarObject obj) => obj.Period(AstroConstants.J2000) is > 0 and var period ? period : LongestPath;
}
