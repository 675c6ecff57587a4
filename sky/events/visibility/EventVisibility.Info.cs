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

        /// <summary>The moment of the event's maximum, for eclipses of the Sun.</summary>
        public double? CulminationJd => JsonHelper.GetDouble(Extra, Calculator.CulminationJdKey);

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
    }
}
