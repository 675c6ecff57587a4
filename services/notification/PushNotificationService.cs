namespace Ostrel.Service.Notification;

/// <summary>Tells the server that sends messages how to reach this device, and what became of each message.</summary>
public sealed class PushNotificationService
{
    public delegate void CompletionHandler(bool success);

    public void SavePushSubscriptionInput(string token, CompletionHandler? completion) { }
    public void RemovePushSubscriptionPayload(CompletionHandler? completion) { }
    public void ReportPushNotificationState(string id, PushNotificationState state) { }
}
