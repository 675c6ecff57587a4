/*
 * Names a body or satellite by kind and number, so that events can list what they are about. Being
 * a record, it is compared by value: one rebuilt by FromDictionary equals the shared property for
 * the same body, and that is what Contains and == on an event's objects rely on. CompareTo and the
 * operators all go through Compare, which sets their order.
 */
namespace Ostrel.Sky.SkyCalculator;

/// <summary>An object that takes part in an event.</summary>
/// <param name="Number">Its id among its kind.</param>
public sealed record CalendarEventObject(SkyObjectType Type, int Number) : IComparable<CalendarEventObject>
{
    /// <summary>
    /// These bodies share one SkyObjectType and differ in BodyId only, so they sort among
    /// themselves by that number.
    /// </summary>
    public static CalendarEventObject Sun { get; } = new(SkyObjectType.Planet, BodyId.Sun);
    public static CalendarEventObject Mercury { get; } = new(SkyObjectType.Planet, BodyId.Mercury);
    public static CalendarEventObject Venus { get; } = new(SkyObjectType.Planet, BodyId.Venus);
    public static CalendarEventObject Earth { get; } = new(SkyObjectType.Planet, BodyId.Earth);
    public static CalendarEventObject Moon { get; } = new(SkyObjectType.Planet, BodyId.Moon);
    public static CalendarEventObject Mars { get; } = new(SkyObjectType.Planet, BodyId.Mars);
    public static CalendarEventObject Jupiter { get; } = new(SkyObjectType.Planet, BodyId.Jupiter);
    public static CalendarEventObject Saturn { get; } = new(SkyObjectType.Planet, BodyId.Saturn);
    public static CalendarEventObject Uranus { get; } = new(SkyObjectType.Planet, BodyId.Uranus);
    public static CalendarEventObject Neptune { get; } = new(SkyObjectType.Planet, BodyId.Neptune);
    public static CalendarEventObject Pluto { get; } = new(SkyObjectType.Planet, BodyId.Pluto);
    /// <summary>
    /// HasIss compares an event's first object with this one, so stored events must carry the same
    /// kind and number to be recognised.
    /// </summary>
    public static CalendarEventObject Iss { get; } = new(SkyObjectType.Satellite, 25544);

    /// <summary>
    /// The operators take null on either side: null &lt; Sun is true, and null &lt;= null is true
    /// as well.
    /// </summary>
    public static bool operator <(CalendarEventObject? a, CalendarEventObject? b) => Compare(a, b) < 0;
    public static bool operator >(CalendarEventObject? a, CalendarEventObject? b) => Compare(a, b) > 0;
    public static bool operator <=(CalendarEventObject? a, CalendarEventObject? b) => Compare(a, b) <= 0;
    public static bool operator >=(CalendarEventObject? a, CalendarEventObject? b) => Compare(a, b) >= 0;

    /// <summary>By kind, then by number; none comes first.</summary>
    public static int Compare(CalendarEventObject? a, CalendarEventObject? b) => (a, b) switch
    {
        (null, null) => 0,
        (null, _) => -1,
        (_, null) => 1,
        _ => (a.Type, a.Number).CompareTo((b.Type, b.Number)),
    };

    /// <summary>
    /// Sorting calls this one; it gives 1 for a null argument, as an object comes after none.
    /// </summary>
    public int CompareTo(CalendarEventObject? other) => Compare(this, other);

    /// <summary>The form of the stored caches.</summary>
    public Dictionary<string, object?> ToDictionary() => new() { ["number"] = (long)Number, ["type"] = (long)Type };

    /// <summary>Null unless both members are whole numbers and the kind is one of ours.</summary>
    public static CalendarEventObject? FromDictionary(IReadOnlyDictionary<string, object?>? dictionary) =>
        dictionary?.GetValueOrDefault("type") is long type && dictionary.GetValueOrDefault("number") is long number && Enum.IsDefined((SkyObjectType)(int)type)
            ? new((SkyObjectType)(int)type, (int)number) : null;
}
