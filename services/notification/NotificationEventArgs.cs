namespace Ostrel.Service.Notification;

/// <summary>What a notification carried when the user tapped it.</summary>
public sealed class NotificationEventArgs : EventArgs
{
    public NotificationEventArgs(string json) => (Json, Dict) = (json, Ostrel.Json.Deserialize(json) as Dictionary<string, object?>);
    public NotificationEventArgs(Dictionary<string, object?>? map) => (Json, Dict) = (Ostrel.Json.Serialize(map), map);

    public string Json { get; }

    /// <summary>Null when it carried no object.</summary>
    public Dictionary<string, object?>? Dict { get; }
}
