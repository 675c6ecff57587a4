namespace Ostrel.NoctovaPro.Notifications;

/// <summary>One message that the system shows at its moment.</summary>
/// <param name="id">Below 1 when none is given yet.</param>
/// <param name="fireDate">UTC.</param>
public sealed class LocalNotification(int id, DateTime fireDate, string? alertBody, string? title, Dictionary<string, string>? userInfo)
{
    public LocalNotification(DateTime fireDate, string? alertBody, string? title, Dictionary<string, string>? userInfo)
        : this(0, fireDate, alertBody, title, userInfo) { }

    public int Id { get; set; } = id;
    public DateTime FireDate { get; } = fireDate;
    public string? AlertBody { get; } = alertBody;
    public string? Title { get; } = title;

    /// <summary>Comes back when the user taps the message.</summary>
    public Dictionary<string, string> UserInfo { get; } = userInfo ?? [];
}
