/*
 * Turns a reminder into a flat map of texts and back. The UserInfo getter writes; the constructor,
 * called directly or through FromUserInfo and FromLocal, reads the same keys, so a key changed on
 * one side must change on the other. Place and direction are maps of their own, nested as JSON.
 * Without a readable place, moment, zone or direction map the constructor throws a
 * FormatException, which the two static readers turn into null; other values fall back to
 * defaults.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro.Notifications;

// Between a reminder and the texts that its message carries through files and restarts.
public partial class Notification
{
    /// <summary>
    /// Reading only checks that some sound is named, so stored reminders keep their flag when this
    /// name changes.
    /// </summary>
    private const string CustomSound = "braldin.wav";

    // Degrees. In another list of cities the number may mean another one.
    private const double SameCity = 0.1;

    // The platform's calendar ends with the year 9999.
    private const double LastJd = 5373484.5;

    /// <summary>Reads what <see cref="UserInfo"/> has written.</summary>
    /// <exception cref="FormatException">It is no reminder. The log says why.</exception>
    public Notification(int id, IReadOnlyDictionary<string, object?> userInfo, ICalendarDataProvider? calendarDataProvider, IObjects? objects)
    {
        // Set outside the try, so that the log entry below can name the reminder even when the
        // first read fails.
        Id = id;
        Name = userInfo.GetValueOrDefault("Name") as string;
        try
        {
            Param = ReadParam(userInfo);
            // The absent fields must be filled before FindSubject, which looks them up and clears
            // those it finds. What stays unknown is written again by UserInfo.
            _absentObject = ReadObjectKey(userInfo);
            _absentName = userInfo.GetValueOrDefault("ObjectName") as string;
            // UserInfo writes an empty text for no event. It has to become null again, or Equals
            // would compare event keys and never reach the direction.
            _absentEvent = userInfo.GetValueOrDefault("EventID") as string is { Length: > 0 } key ? key : null;
            FindSubject(calendarDataProvider, objects);
            (RaDec, Scale) = ReadDirection(userInfo);
            // A stored number wins. Without one the subject decides, the event before the object:
            // both together give Event, the object alone Object_Custom, neither Default.
            Type = ReadWhole(userInfo, "NotificationType") is { } type ? (NotificationType)type
                : _absentEvent != null || ConnectedEvent != null ? NotificationType.Event
                : ObjectKey != null ? NotificationType.Object_Custom
                : NotificationType.Default;
            // A missing lead time means 0, the moment itself, and not the DefaultAlertTime that
            // the property starts with.
            AlertTime = JsonHelper.GetDouble(userInfo, "AlertTime") ?? 0;
            (IsAutomatic, HasOpenAppMessage, IsEdited) = (IsSet("IsAutomatic"), IsSet("HasOpenAppMessage"), IsSet("IsEdited"));

            // Earlier versions didn't tell who had named it.
            IsCustomName = !userInfo.ContainsKey("IsCustomName") || IsSet("IsCustomName");
            IsCustomSound = userInfo.GetValueOrDefault("sound_name") is string { Length: > 0 };
        }
        catch (FormatException e)
        {
            Log.Error($"Notification ctor exception: {e.Message}\nid:{Id} name:{Name} param:{Param} event:{EventKey} type:{Type} "
                + string.Create(CultureInfo.InvariantCulture, $"object:{ObjectKey} radec:{RaDec} scale:{Scale} time:{AlertTime}"));
            throw;
        }

        // Only text counts, such as the "True" that UserInfo writes. A missing key, other text or
        // a value of type bool gives false.
        bool IsSet(string key) => userInfo.GetValueOrDefault(key) as string is { } text && bool.TryParse(text, out var isSet) && isSet;
    }

    /// <summary>What the reminder's message carries, and what brings the reminder back.</summary>
    public Dictionary<string, string> UserInfo
    {
        get
        {
            // The Id is left out, since the message has its own; FromLocal takes it from there.
            var info = new Dictionary<string, string>
            {
                ["Name"] = Name ?? "",
                ["Jd"] = Text(Param.Jd),
                ["Location"] = Json.Serialize(LocationToUserInfo(Location)),
                ["TimeZone"] = Zone.Id,
                ["ObjectType"] = ObjectKey is var (type, _) ? Text((int)type) : "",
                ["ObjectID"] = ObjectKey is var (_, number) ? Text(number) : "",
                ["EventID"] = EventKey ?? "",
                ["NotificationType"] = Text((int)Type),
                ["RaDecScale"] = Json.Serialize(RaDecScaleToInfo()),
                ["AlertTime"] = Text(AlertTime),
                ["IsAutomatic"] = IsAutomatic.ToString(),
                ["HasOpenAppMessage"] = HasOpenAppMessage.ToString(),
                ["IsEdited"] = IsEdited.ToString(),
                ["IsCustomName"] = IsCustomName.ToString(),
            };
            if (ObjectName is { Length: > 0 } name)
                info["ObjectName"] = name;
            if (IsCustomSound)
                info["sound_name"] = CustomSound;
            return info;
        }
    }

    /// <summary>Null for what is no reminder; the log says why.</summary>
    public static Notification? FromUserInfo(IReadOnlyDictionary<string, object?>? userInfo, ICalendarDataProvider? calendarDataProvider, IObjects? objects)
    {
        if (userInfo == null)
            return null;
        try
        {
            return new(0, userInfo, calendarDataProvider, objects);
        }
        catch (FormatException e)
        {
            Log.Error($"Notification.FromUserInfo: dict: {Json.Serialize(userInfo)}\nException: {e.Message}");
            return null;
        }
    }

    /// <inheritdoc cref="FromUserInfo"/>
    public static Notification? FromLocal(LocalNotification? message, ICalendarDataProvider? calendarDataProvider, IObjects? objects)
    {
        var reminder = message == null ? null : FromUserInfo(Untyped(message.UserInfo), calendarDataProvider, objects);
        reminder?.Id = message!.Id;
        return reminder;
    }

    /// <summary>As the readers take it.</summary>
    public static Dictionary<string, object?> Untyped(IReadOnlyDictionary<string, string> userInfo)
    {
        // A dictionary of strings can't be passed as one of objects, so the entries are copied.
        var copy = new Dictionary<string, object?>(userInfo.Count);
        foreach (var (key, value) in userInfo)
            copy[key] = value;
        return copy;
    }

    public static Dictionary<string, object?>? LocationToUserInfo(Location? place) => place is null ? null : new()
    {
        ["Id"] = Text(place.Id),
        ["Name"] = place.Name,
        ["Search"] = place.Search,
        ["TimeZone"] = place.TimeZone,
        ["Country"] = place.Country,
        ["Latitude"] = Text(place.Latitude),
        ["Longitude"] = Text(place.Longitude),
        ["Altitude"] = Text(place.Altitude),
        ["Type"] = Text((int)place.Kind),
    };

    /// <summary>Null without readable coordinates. Only places that the user has chosen keep their names.</summary>
    public static Location? UserInfoToLocation(IReadOnlyDictionary<string, object?>? map)
    {
        if (JsonHelper.GetDouble(map, "Latitude") is not { } latitude || JsonHelper.GetDouble(map, "Longitude") is not { } longitude)
            return null;
        var (altitude, zone) = (JsonHelper.GetDouble(map, "Altitude") ?? 0, map!.GetValueOrDefault("TimeZone") as string);
        // These two kinds are rebuilt from coordinates, altitude and zone alone. Any other kind,
        // or none, is read below with its id, search text and country.
        if (map!.GetValueOrDefault("Type") is string text && int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number)
            && (Location.Type)number is Location.Type.Default or Location.Type.GPS)
            return new(latitude, longitude, altitude, zone, (Location.Type)number);
        var id = ReadWhole(map, "Id") ?? -1;
        // The name in the list of cities comes first if the place is near: a stored latitude of
        // 50.05 against 50.00 is 0.05 off and takes it, 50.20 is 0.20 off and keeps the stored
        // name. An id of -1 skips the list.
        return new(id, CityName(id, latitude, longitude) ?? map!.GetValueOrDefault("Name") as string, map!.GetValueOrDefault("Search") as string,
            zone, map!.GetValueOrDefault("Country") as string, latitude, longitude, altitude);
    }

    /// <summary>In the language of today. Null for a place that the list of cities doesn't have there.</summary>
    private static string? CityName(int id, double latitude, double longitude) =>
        id >= 0 && LocationsDB.Instance.GetLocation(id, Localization.ActiveLanguage) is { } city
            && Math.Abs(city.Latitude - latitude) < SameCity && Math.Abs(city.Longitude - longitude) < SameCity ? city.Name : null;

    public Dictionary<string, object?> RaDecScaleToInfo() => new() { ["Ra"] = Text(RaDec.X), ["Dec"] = Text(RaDec.Y), ["Scale"] = Text(Scale) };

    private static SkyParams ReadParam(IReadOnlyDictionary<string, object?> info)
    {
        var place = UserInfoToLocation(ReadMap(info, "Location")) ?? throw new FormatException("Location is unreadable");
        // 0 counts as missing, and the bound holds in both directions: -6000000 is refused like
        // 6000000.
        if (JsonHelper.GetDouble(info, "Jd") is not { } jd || jd == 0 || Math.Abs(jd) > LastJd)
            throw new FormatException("Jd is invalid");
        // A missing, empty or unknown zone refuses the whole reminder. UserInfo has one to write
        // even when Param lacks it, since Zone falls back to UTC.
        if (info.GetValueOrDefault("TimeZone") is not string { Length: > 0 } id || FindZone(id) is not { } zone)
            throw new FormatException("TimeZone is unknown");
        return new(jd, place, zone);
    }

    private static AstronomyTimeZoneInfo? FindZone(string id)
    {
        // FromUserInfo catches FormatException only, so the library's exception becomes null here
        // and ReadParam throws the expected one.
        try
        {
            return AstronomyTimeZoneInfo.FindSystemTimeZoneById(id);
        }
        catch (NodaTime.TimeZones.DateTimeZoneNotFoundException)
        {
            return null;
        }
    }

    /// <summary>
    /// Both numbers are needed. The empty texts that UserInfo writes for no object don't parse and
    /// so give null, as does the kind None.
    /// </summary>
    private static (SkyObjectType, int)? ReadObjectKey(IReadOnlyDictionary<string, object?> info) =>
        ReadWhole(info, "ObjectType") is { } type and not (int)SkyObjectType.None && ReadWhole(info, "ObjectID") is { } id ? ((SkyObjectType)type, id) : null;

    private static (Vector2 RaDec, float Scale) ReadDirection(IReadOnlyDictionary<string, object?> info)
    {
        // A missing map refuses the reminder, but a map that lacks one of the three numbers gives
        // zeros for all three.
        var map = ReadMap(info, "RaDecScale") ?? throw new FormatException("RaDecScale is null");
        return JsonHelper.GetDouble(map, "Ra") is { } ra && JsonHelper.GetDouble(map, "Dec") is { } dec && JsonHelper.GetDouble(map, "Scale") is { } scale
            ? (new((float)ra, (float)dec), (float)scale) : default;
    }

    /// <summary>
    /// UserInfo nests its maps as JSON text; a value that is already a map is taken as it is, and
    /// anything else gives null.
    /// </summary>
    private static Dictionary<string, object?>? ReadMap(IReadOnlyDictionary<string, object?> info, string key) =>
        (info.GetValueOrDefault(key) is string json ? Json.Deserialize(json) : info.GetValueOrDefault(key)) as Dictionary<string, object?>;

    /// <summary>
    /// Takes text or a long if it fits an int: "42" and 42 give 42, while "3000000000", 3000000000
    /// and "4.5" give null.
    /// </summary>
    private static int? ReadWhole(IReadOnlyDictionary<string, object?>? info, string key) => info?.GetValueOrDefault(key) switch
    {
        string text when int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) => number,
        long and >= int.MinValue and <= int.MaxValue and var number => (int)number,
        _ => null,
    };

    // The shortest text that reads back as the same number: a moment that is a hair off would count as another one.
    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);
}
