using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>A dated happening in the sky. Julian dates, UTC; an instant ends when it starts.</summary>
/// <remarks>Shared between lists and threads: nobody changes it after handing it out.</remarks>
public sealed class CalendarEvent(string? id, CalendarEventType type, double startDate, double endDate, List<CalendarEventObject>? objects)
    : IEquatable<CalendarEvent>
{
    public CalendarEvent(CalendarEventType type, double startDate, double endDate, List<CalendarEventObject>? objects)
        : this(null, type, startDate, endDate, objects) { }

    /// <summary>The feed's; computed events have none.</summary>
    public string? Id { get; } = id;
    public CalendarEventType Type { get; } = type;
    public double StartDate { get; } = startDate;
    public double EndDate { get; } = endDate;

    /// <summary>The first one is what the event is about.</summary>
    public List<CalendarEventObject>? Objects { get; } = objects;

    /// <summary>Names of its texts in the string tables.</summary>
    public string? TypeTag { get; set; }
    public string? NameTag { get; set; }
    public string? DescriptionTag { get; set; }
    public string? WikiUrlTag { get; set; }
    public string? HintTag { get; set; }
    public string? FullnameTag { get; set; }
    public double? Magnitude { get; set; }

    /// <summary>What was computed for the user's place.</summary>
    public Dictionary<string, object?> AssociatedInfo { get; private init; } = [];

    /// <summary>Shown by its date; the others with their hours.</summary>
    public bool IsAllDay => Type.Kind().Told != EventTold.Hours;

    public static bool operator ==(CalendarEvent? a, CalendarEvent? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(CalendarEvent? a, CalendarEvent? b) => !(a == b);

    /// <summary>Whole seconds, the half one counting as the next.</summary>
    public static long JdBasedValueForEquality(double jd) => (long)((jd * SecondsPerDay) + 0.5);

    /// <summary>By id where there is one, else by kind, seconds and objects.</summary>
    public bool Equals(CalendarEvent? other)
    {
        if (other is null)
            return false;
        if (Id != null || other.Id != null)
            return Id == other.Id;
        return Type == other.Type && JdBasedValueForEquality(StartDate) == JdBasedValueForEquality(other.StartDate)
            && JdBasedValueForEquality(EndDate) == JdBasedValueForEquality(other.EndDate) && (Objects ?? []).SequenceEqual(other.Objects ?? []);
    }

    public override bool Equals(object? obj) => Equals(obj as CalendarEvent);
    public override int GetHashCode() => Id?.GetHashCode() ?? HashCode.Combine(Type, JdBasedValueForEquality(StartDate));

    /// <summary>With a list of objects and a map of its own.</summary>
    public CalendarEvent Clone() => At(StartDate, EndDate);

    /// <summary>The same event on other dates.</summary>
    public CalendarEvent At(double startDate, double endDate) => new(Id, Type, startDate, endDate, Objects == null ? null : [.. Objects])
    {
        TypeTag = TypeTag,
        NameTag = NameTag,
        DescriptionTag = DescriptionTag,
        WikiUrlTag = WikiUrlTag,
        HintTag = HintTag,
        FullnameTag = FullnameTag,
        Magnitude = Magnitude,
        AssociatedInfo = new(AssociatedInfo),
    };

    /// <summary>The form of the stored caches.</summary>
    public Dictionary<string, object?> ToDictionary()
    {
        var dictionary = new Dictionary<string, object?>
        {
            ["type"] = (long)Type,
            ["startDate"] = StartDate,
            ["endDate"] = EndDate,
            ["typeTag"] = TypeTag,
            ["nameTag"] = NameTag,
            ["descriptionTag"] = DescriptionTag,
            ["wikiUrlTag"] = WikiUrlTag,
            ["hintTag"] = HintTag,
            ["fullnameTag"] = FullnameTag,
            ["associatedInfo"] = AssociatedInfo,
            ["magnitude"] = Magnitude,
        };
        if (Id != null)
            dictionary["id"] = Id;
        if (Objects != null)
            dictionary["objects"] = Objects.ConvertAll(static object? (it) => it.ToDictionary());
        return dictionary;
    }

    /// <summary>Null without a kind that we know or a start. Objects that can't be read are left out.</summary>
    public static CalendarEvent? FromDictionary(IReadOnlyDictionary<string, object?>? dictionary)
    {
        if (dictionary == null || (dictionary.TryGetValue("id", out var id) && id is not string))
            return null;
        if (dictionary.GetValueOrDefault("type") is not long type || !Enum.IsDefined((CalendarEventType)(int)type)
            || JsonHelper.GetDouble(dictionary, "startDate") is not { } start)
            return null;
        var objects = (dictionary.GetValueOrDefault("objects") as IEnumerable<object?>)?
            .Select(static it => CalendarEventObject.FromDictionary(it as IReadOnlyDictionary<string, object?>)).OfType<CalendarEventObject>().ToList();
        return new((string?)id, (CalendarEventType)(int)type, start, JsonHelper.GetDouble(dictionary, "endDate") ?? 0, objects)
        {
            TypeTag = Text("typeTag"),
            NameTag = Text("nameTag"),
            DescriptionTag = Text("descriptionTag"),
            WikiUrlTag = Text("wikiUrlTag"),
            HintTag = Text("hintTag"),
            FullnameTag = Text("fullnameTag"),
            Magnitude = JsonHelper.GetDouble(dictionary, "magnitude"),
            AssociatedInfo = dictionary.GetValueOrDefault("associatedInfo") is IReadOnlyDictionary<string, object?> info ? new(info) : [],
        };

        string? Text(string key) => dictionary.GetValueOrDefault(key) as string;
    }
}
