namespace Ostrel.Sky.SkyCalculator;

public sealed partial class EventVisibility
{
    /// <summary>The hours in which an event is seen.</summary>
    /// <param name="Period">Julian dates.</param>
    /// <param name="Extra">What else was found out, such as <see cref="Calculator.CulminationJdKey"/>.</param>
    public readonly record struct Info(DoubleRange Period, IReadOnlyDictionary<string, object?>? Extra)
    {
        public const string StartJdKey = "StartJd";
        public const string FinishJdKey = "FinishJd";

        /// <summary>Tells for which state of its event it was computed.</summary>
        internal string? Source { get; init; }

        /// <summary>The moment that shows most: an eclipse's greatest one here, that in which a planet vanishes behind the Moon or comes out, or that for
        /// a look at both beside each other, or at meteors.</summary>
        public double? CulminationJd => JsonHelper.GetDouble(Extra, Calculator.CulminationJdKey);

        /// <summary>The share of the Sun that is covered at that moment, from 0 to 1; null but for eclipses of the Sun that are partial here.</summary>
        public double? Covered => JsonHelper.GetDouble(Extra, Calculator.CoveredKey);

        /// <summary>The hours in which a bite of the Moon is seen missing; null but for its eclipses.</summary>
        public DoubleRange? Bitten => Within(Calculator.BittenKey);

        /// <summary>Those in which all of the Moon is seen in the core shadow, or all of the Sun behind the Moon.</summary>
        public DoubleRange? Whole => Within(Calculator.WholeKey);

        /// <summary>Those in which the Sun is seen as a ring.</summary>
        public DoubleRange? Ring => Within(Calculator.RingKey);

        /// <summary>How much is seen here of an eclipse of the Moon, which may rise too late or set too early for all of it.</summary>
        public MoonEclipseHere MoonEclipse(CalendarEventType type)
        {
            if (CulminationJd == null || type is not (CalendarEventType.TotalLunarEclipse or CalendarEventType.PartialLunarEclipse))
                return MoonEclipseHere.AsNamed;
            if (Bitten is not { } bitten)
                return MoonEclipseHere.HalfShadow;
            var isCut = bitten.Low - Period.Low < Second || Period.High - bitten.High < Second;
            return (type == CalendarEventType.TotalLunarEclipse ? Whole == null : isCut) ? MoonEclipseHere.Partial : MoonEclipseHere.AsNamed;
        }

        /// <summary>Null without readable bounds.</summary>
        public static Info? Parse(IReadOnlyDictionary<string, object?>? map)
        {
            if (JsonHelper.GetDouble(map, StartJdKey) is not { } start || JsonHelper.GetDouble(map, FinishJdKey) is not { } finish
                || !double.IsFinite(start) || !double.IsFinite(finish))
                return null;
            return new(DoubleRange.CreateFromBounds(start, finish), map!.Where(static entry => entry.Key is not (StartJdKey or FinishJdKey)).ToDictionary());
        }

        public Dictionary<string, object?> ToDictionary() =>
            new(Extra ?? new Dictionary<string, object?>()) { [StartJdKey] = Period.Low, [FinishJdKey] = Period.High };

        private DoubleRange? Within(string key) => JsonHelper.GetDouble(Extra, key + StartJdKey) is { } from
            && JsonHelper.GetDouble(Extra, key + FinishJdKey) is { } to ? DoubleRange.CreateFromBounds(from, to) : null;
    }
}
