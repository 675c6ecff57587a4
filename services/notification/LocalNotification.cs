using System.Globalization;

namespace Ostrel.Service.Notification;

/// <summary>One message that the system shows at its moment.</summary>
/// <param name="id">Below 1 when none is given yet.</param>
/// <param name="fireDate">UTC.</param>
public sealed partial class LocalNotification(int id, DateTime fireDate, string? alertBody, string? title, Dictionary<string, string>? userInfo)
{
    public LocalNotification(DateTime fireDate, string? alertBody, string? title, Dictionary<string, string>? userInfo)
        : this(0, fireDate, alertBody, title, userInfo) { }

    public int Id { get; set; } = id;
    public DateTime FireDate { get; } = fireDate;
    public string? AlertBody { get; } = alertBody;
    public string? Title { get; } = title;

    /// <summary>Comes back when the user taps the message.</summary>
    public Dictionary<string, string> UserInfo { get; } = userInfo ?? [];

    /// <summary>Null for what is no notification. Any thread.</summary>
    /// <param name="value">As <see cref="Json.Deserialize"/> returns it.</param>
    public static LocalNotification? Parse(object? value)
    {
        if (value is not Dictionary<string, object?> map || map.GetValueOrDefault("id") is not long id
            || map.GetValueOrDefault("alertBody") is not string { Length: > 0 } body || ReadFireDate(map) is not { } fireDate)
            return null;
        return new(unchecked((int)id), fireDate, body, map.GetValueOrDefault("title") as string, ReadUserInfo(map.GetValueOrDefault("userInfoJson") as string));
    }

    /// <summary>What <see cref="Parse"/> reads, in the order of the file. Any thread.</summary>
    public OrderedDictionary<string, object?> ToDictionary() => new()
    {
        ["id"] = Id,
        ["fireDateTicks"] = FireDate.Ticks,
        ["alertBody"] = AlertBody ?? "",
        ["title"] = Title ?? "",
        ["userInfoJson"] = Json.Serialize(UserInfo),
    };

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

        if (map.GetValueOrDefault("fireDateTicks") is not long ticks)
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
