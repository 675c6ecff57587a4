using System.Globalization;

namespace Ostrel.Service.Notification;

/// <summary>One message that the system shows at its moment.</summary>
/// <param name="id">Below 1 when none is given yet.</param>
/// <param name="fireDate">UTC.</param>
public sealed partial class LocalNotification(int id, DateTime fireDate, string? alertBody, string? title, Dictionary<string, string>? userInfo)
{
    // Later the sky has moved on: what was to be seen then isn't to be seen any more.
    private static readonly TimeSpan _tooLate = TimeSpan.FromDays(1);

    // After the moment itself. A computer that has slept all night would tell of each pass of the evening before, and the next ones come anyway.
    private static readonly TimeSpan _tooLateForPass = TimeSpan.FromHours(1);

    // So long it is known that it was told.
    private static readonly TimeSpan _longestMemory = TimeSpan.FromDays(1);

    // When this process told it, or read that it was told within the last day, by a clock that nobody sets:
    // whoever corrects a date leaps over months on the way.
    private long? _takenTicks;

    public LocalNotification(DateTime fireDate, string? alertBody, string? title, Dictionary<string, string>? userInfo)
        : this(0, fireDate, alertBody, title, userInfo) { }

    public int Id { get; set; } = id;
    public DateTime FireDate { get; } = fireDate;
    public string? AlertBody { get; } = alertBody;
    public string? Title { get; } = title;

    /// <summary>Comes back when the user taps the message.</summary>
    public Dictionary<string, string> UserInfo { get; } = userInfo ?? [];

    /// <summary>When it goes from the desktop by itself, in UTC; null for one that hasn't been shown.</summary>
    public DateTime? End { get; set; }

    /// <summary>When it was told, or given up as too late, by the clock of that moment in UTC; null for one that is still to come.</summary>
    public DateTime? Taken { get; private init; }

    private TimeSpan Lead => double.TryParse(UserInfo.GetValueOrDefault("AlertTime"), NumberStyles.Float, CultureInfo.InvariantCulture, out var minutes)
        ? TimeSpan.FromMinutes(Math.Clamp(minutes, 0, 1440)) : default;

    private bool IsAutomatic => bool.TryParse(UserInfo.GetValueOrDefault("IsAutomatic"), out var isAutomatic) && isAutomatic;

    /// <summary>Null for what is no notification. Any thread.</summary>
    /// <param name="value">As <see cref="Json.Deserialize"/> returns it.</param>
    public static LocalNotification? Parse(object? value)
    {
        if (value is not Dictionary<string, object?> map || map.GetValueOrDefault("id") is not long id
            || map.GetValueOrDefault("alertBody") is not string { Length: > 0 } body || ReadFireDate(map) is not { } fireDate)
            return null;
        var taken = ReadTicks(map, "takenTicks");
        return new(unchecked((int)id), fireDate, body, map.GetValueOrDefault("title") as string, ReadUserInfo(map.GetValueOrDefault("userInfoJson") as string))
        {
            End = ReadTicks(map, "endTicks"),
            Taken = taken,
            _takenTicks = WallClock.IsWithin(_longestMemory, taken) ? Environment.TickCount64 : null,
        };
    }

    /// <summary>What <see cref="Parse"/> reads, in the order of the file. Any thread.</summary>
    public OrderedDictionary<string, object?> ToDictionary()
    {
        var map = new OrderedDictionary<string, object?>
        {
            ["id"] = Id,
            ["fireDateTicks"] = FireDate.Ticks,
            ["alertBody"] = AlertBody ?? "",
            ["title"] = Title ?? "",
            ["userInfoJson"] = Json.Serialize(UserInfo),
        };
        if (End is { } end)
            map["endTicks"] = end.Ticks;
        if (Taken is { } taken)
            map["takenTicks"] = taken.Ticks;
        return map;
    }

    /// <summary>
    /// Nobody was there to tell the user in time. What the user has set stays then: it may be removed by hand, and a clock that ran ahead may be set right.
    /// </summary>
    public bool IsMissed(DateTime now) => IsTooLate(now) && End == null && !IsAutomatic;

    /// <summary>What is less than a day late is still worth telling, unless it is a pass that is over.</summary>
    public bool IsTooLate(DateTime now) => now - FireDate > (IsAutomatic ? Lead + _tooLateForPass : _tooLate);

    /// <summary>The same one, told or given up now.</summary>
    public LocalNotification TakenAt(DateTime now) =>
        new(Id, FireDate, AlertBody, Title, UserInfo) { End = End, Taken = now, _takenTicks = Environment.TickCount64 };

    /// <summary>The same one, still to come.</summary>
    public LocalNotification Anew() => new(Id, FireDate, AlertBody, Title, UserInfo);

    /// <summary>
    /// The clock had run ahead and was set back: behind the moment of what was told, or so far that what was given up isn't too late any more.
    /// </summary>
    public bool ComesAgain(DateTime now) =>
        (Taken ?? End) is { } taken && now < (End == null && IsTooLate(taken) && !IsTooLate(now) ? taken : FireDate) - WallClock.LeastSetBack;

    /// <summary>Nobody needs to know any more that it was told.</summary>
    public bool IsForgotten(DateTime now) => now - Taken > _longestMemory
        && !(Environment.TickCount64 - _takenTicks < _longestMemory.TotalMilliseconds);

    /// <summary>For the log.</summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"LocalNotification: {Id}\nDate: {FireDate}\ntitle: {Title}\nbody: {AlertBody}\nuserInfo: {Json.Serialize(UserInfo)}");

    private static DateTime? ReadFireDate(Dictionary<string, object?> map)
    {
        // Files of the first versions have a Julian date.
        if (map.GetValueOrDefault("jd") is double jd)
        {
            if (NotificationScript.ConvertJDToUTC is { } convert)
                return convert(jd);
            Log.Error("NotificationScript.LocalNotification.FireDateFromJd: ConvertJDToUTC is null");
            return null;
        }

        return ReadTicks(map, "fireDateTicks");
    }

    private static DateTime? ReadTicks(Dictionary<string, object?> map, string key)
    {
        if (map.GetValueOrDefault(key) is not long ticks)
            return null;
        if (ticks >= DateTime.MinValue.Ticks && ticks <= DateTime.MaxValue.Ticks)
            return new(ticks, DateTimeKind.Utc);
        Log.Error($"NotificationScript.UtcDateTimeFromTicks: error: {ticks} is no date");
        return null;
    }

    private static Dictionary<string, string> ReadUserInfo(string? json)
    {
        var info = new Dictionary<string, string>();
        if (Json.Deserialize(json) is Dictionary<string, object?> map)
            foreach (var (key, value) in map)
                info[key] = value switch
                {
                    string text => text,
                    Dictionary<string, object?> or List<object?> => Json.Serialize(value),
                    _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
                };
        return info;
    }
}
