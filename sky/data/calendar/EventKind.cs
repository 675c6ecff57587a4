namespace Ostrel.Sky.SkyCalculator;

/// <summary>All that distinguishes one kind of event from the others. What isn't set is as for most kinds.</summary>
/// <param name="Type">The kind. Its texts and its drawing are called like it where nothing else is said.</param>
/// <param name="Icon">Of the interface: stands for the kind in the calendar and on the way back.</param>
public sealed record EventKind(CalendarEventType Type, string Icon)
{
    public EventTold Told { get; init; }
    public EventSeen Seen { get; init; }

    /// <summary>Bodies stand beside each other, maybe the Moon among them.</summary>
    public bool IsMeeting { get; init; }

    /// <summary>Something stands beside the Moon, which moves on within hours.</summary>
    public bool IsBesideMoon { get; init; }

    /// <summary>Among the events of tonight: 5 comes first, and 0 isn't told.</summary>
    public int Rank { get; init; }

    /// <summary>Tonight leaves it out when it is about a planet that needs a telescope.</summary>
    public bool IsForEye { get; init; }

    /// <summary>Whoever has asked to be told of events is reminded of it.</summary>
    public bool IsReminded { get; init; }

    public NamedObjects Names { get; init; }

    /// <summary>Its short name, in the table "event".</summary>
    public string ShortName { get; init; } = Type.ToString();

    /// <summary>What its reminder says, in the table "event" behind "event_push_alert_"; null for one of the texts that fit everything.</summary>
    public string? Alert { get; init; } = Type.ToString();

    /// <summary>The line about it in Tonight, in the table "eventDescriptions" behind "eventShortDesc_"; null for none.</summary>
    public string? Story { get => field ?? (Rank > 0 ? Type.ToString() : null); init; }

    /// <summary>The kind whose drawing shows it. One of its own is made in "tools/content/objects/ObjectPictures.cs", at least as a sign.</summary>
    public CalendarEventType Drawing { get; init; } = Type;

    /// <summary>The drawing on its card of how Sun, Earth and others stand; there needn't be one.</summary>
    public string Scheme { get; init; } = Type.ToString();

    /// <summary>Its picture in small programs that show the night; null for that of its objects.</summary>
    public string? NightPicture { get; init; }
}
