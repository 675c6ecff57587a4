namespace Ostrel.Sky.SkyCalculator;

/// <summary>A dated happening in the sky. Julian dates, UTC; an instant ends when it starts.</summary>
public sealed class CalendarEvent(string? id, CalendarEventType type, double startDate, double endDate, List<CalendarEventObject>? objects)
{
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
    public Dictionary<string, object?> AssociatedInfo { get; } = [];
}
