using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Notifications;

/// <summary>A reminder: a moment at a place, with what happens then and how long before it the user wants to know.</summary>
/// <remarks>Two are equal when they remind of the same thing at the same minute, with the same lead time.</remarks>
public partial class Notification : IEquatable<Notification>
{
    /// <summary>The names that reminders of objects and of events begin with.</summary>
    public const string OfObject = "SkyObjectNotification", OfEvent = "EventNotification";

    public const double DefaultAlertTime = 30;

    // A subject that the sky doesn't know yet, since only a server does or a file is still to come. It goes on being written.
    private (SkyObjectType Type, int Id)? _absentObject;
    private string? _absentName;
    private string? _absentEvent;

    public Notification(string? name, SkyParams param, NotificationType type = NotificationType.Default) : this(name, param, null, null, type) { }
    public Notification(string? name, SkyParams param, SkyObject? skyObject, NotificationType type) : this(name, param, null, skyObject, type) { }
    public Notification(string? name, SkyParams param, CalendarEvent? calendarEvent, NotificationType type) : this(name, param, calendarEvent, null, type) { }

    public Notification(string? name, SkyParams param, CalendarEvent? calendarEvent, SkyObject? skyObject, NotificationType type)
    {
        Name = name;
        Param = param;
        ConnectedEvent = calendarEvent;
        ConnectedObject = skyObject;
        Type = type;
        CreatedInCurrentSession = true;
    }

    /// <param name="radec">Hours and degrees.</param>
    /// <param name="scale">Of the view that shows this direction.</param>
    public Notification(string? name, SkyParams param, Vector2 radec, float scale) : this(name, param) => (RaDec, Scale) = (radec, scale);

    /// <summary>The same reminder with another lead time.</summary>
    public Notification(Notification other, double alertTime)
    {
        Name = other.Name;
        Param = other.Param;
        ConnectedEvent = other.ConnectedEvent;
        ConnectedObject = other.ConnectedObject;
        Type = other.Type;
        RaDec = other.RaDec;
        Scale = other.Scale;
        IsCustomName = other.IsCustomName;
        IsCustomSound = other.IsCustomSound;
        IsEdited = other.IsEdited;
        (IsAutomatic, HasOpenAppMessage, CreatedInCurrentSession) = (other.IsAutomatic, other.HasOpenAppMessage, other.CreatedInCurrentSession);
        (_absentObject, _absentName, _absentEvent) = (other._absentObject, other._absentName, other._absentEvent);
        AlertTime = alertTime;
    }

    /// <summary>0 for a new one; negative for the pattern of automatic ones.</summary>
    public int Id { get; set; }
    public string? Name { get; set; }

    /// <summary>The user has typed the name.</summary>
    public bool IsCustomName { get; set; }

    /// <summary>When it happens, never when the user is told.</summary>
    public SkyParams Param { get; set; }
    public bool IsEdited { get; set; }
    public bool CreatedInCurrentSession { get; set; }
    public NotificationType Type { get; set; }
    public SkyObject? ConnectedObject { get; set; }
    public CalendarEvent? ConnectedEvent { get; set; }

    /// <summary>The object's kind and number, also while the sky lacks it.</summary>
    public (SkyObjectType Type, int Id)? ObjectKey => ConnectedObject is { } known ? (known.Type, known.Id) : _absentObject;

    /// <summary>As the catalogue has it, also while the sky lacks the object.</summary>
    public string? ObjectName => ConnectedObject is { } known ? known.Name : _absentName;

    /// <summary>The event's id, also while the calendar lacks it. Events that were computed for one place have none.</summary>
    public string? EventKey => ConnectedEvent is { } known ? known.Id : _absentEvent;

    /// <summary>Hours and degrees, of a reminder for a direction.</summary>
    public Vector2 RaDec { get; set; }
    public float Scale { get; set; }

    /// <summary>Minutes before the moment.</summary>
    public double AlertTime { get; set; } = DefaultAlertTime;

    /// <summary>Comes back at every pass of its object.</summary>
    public bool IsAutomatic { get; set; }
    public bool HasOpenAppMessage { get; set; }
    public bool IsCustomSound { get; set; }

    public Location? Location => Param.Location;

    /// <summary>The moment on the clock of its place.</summary>
    public DateTime Date => Param.TimeZone is { } zone && TimeUtils.LocalDate(Param.Jd, zone) is { } date ? date : DateTime.Now;

    /// <summary>When the user is told, in UTC: at the full minute that the texts name. Null for a moment that the platform's calendar lacks.</summary>
    public DateTime? FireDate
    {
        get
        {
            if (AstroDate.Convert(new AstroDate(Param.Jd, AstronomyTimeZoneInfo.Utc)) is not { } moment || moment <= DateTime.MinValue.AddMinutes(AlertTime))
                return null;

            // A Julian date may lie a trace before its minute.
            var told = moment.AddMinutes(-AlertTime).AddMilliseconds(1);
            return told.AddTicks(-(told.Ticks % TimeSpan.TicksPerMinute));
        }
    }

    /// <summary>By the clock of now, nobody was there to tell the user. Those of passes never stay that long.</summary>
    public bool IsMissed => !IsAutomatic && FireDate < WallClock.Utc;

    /// <summary>Looks again for a subject that was unknown.</summary>
    /// <returns>Whether one was found.</returns>
    public bool FindSubject(ICalendarDataProvider? calendar, IObjects? objects)
    {
        var found = false;
        if (_absentObject is var (type, id) && objects?.SkyObject(type, id) is { } known)
            (ConnectedObject, _absentObject, _absentName, found) = (known, null, null, true);
        if (_absentEvent is { } key && calendar?.GetEvent(key) is { } its)
            (ConnectedEvent, _absentEvent, found) = (its, null, true);
        return found;
    }

    /// <summary>The same reminder for another moment or place, as those of a pattern are made.</summary>
    public Notification At(SkyParams param) => new(Name, param, ConnectedEvent, ConnectedObject, Type)
    {
        Id = Id,
        AlertTime = AlertTime,
        IsAutomatic = IsAutomatic,
        IsEdited = IsEdited,
        IsCustomName = IsCustomName,
        CreatedInCurrentSession = CreatedInCurrentSession,
        _absentObject = _absentObject,
        _absentName = _absentName,
    };
}
