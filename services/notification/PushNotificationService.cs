using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service.Notification;

/// <summary>Tells the server that sends messages how to reach this device, and what became of each message.</summary>
/// <remarks>Belongs to the main thread. Without the services that it needs it says so and sends nothing.</remarks>
public sealed class PushNotificationService
{
    // The server knows these texts sign by sign.
    private const string SaveText =
        "\n\t\t\tmutation savePushSubscription($input: SavePushSubscriptionInput!) {\n\t\t\t\tsavePushSubscription(input: $input) {"
        + "\n\t\t\t\t\tmessage\n\t\t\t\t\tpushSubscription {\n\t\t\t\t\t\tid\n\t\t\t\t\t}\n\t\t\t\t}\n\t\t\t}";

    private const string RemoveText =
        "\n\t\t\tmutation removePushSubscription {\n\t\t\t\tremovePushSubscription {\n\t\t\t\t\tmessage\n\t\t\t\t}\n\t\t\t}";

    private const string ReportText =
        "\n\t\t\tmutation reportPushNotificationState($input: ReportPushNotificationStateInput!) {"
        + "\n\t\t\t\treportPushNotificationState(input: $input) {\n\t\t\t\t\tmessage\n\t\t\t\t}\n\t\t\t}";

    private readonly IServiceStates? _states = ServiceInitializer.Instance<IServiceStates>();
    private readonly AppAnalytics? _appAnalytics = ServiceInitializer.Instance<AppAnalytics>();

    public PushNotificationService()
    {
        if (_states == null)
            Log.Error("PushNotificationService: no Service States");
        if (_appAnalytics == null)
            Log.Error("PushNotificationService: no App Analytics");
    }

    public delegate void CompletionHandler(bool success);

    /// <param name="token">By which the server reaches this device.</param>
    public void SavePushSubscriptionInput(string token, CompletionHandler? completion)
    {
        if (_states == null || _appAnalytics == null)
        {
            Log.Error("PushNotificationService.SavePushSubscriptionInput: no Service States or App Analytics");
            return;
        }
        Post(_states, "savePushSubscription", SaveText, new JsonObject
        {
            ["input"] = new JsonObject
            {
                ["token"] = token,
                ["langCode"] = _states.Language,
                ["tzOffset"] = _states.TimeZoneOffset.ToString(CultureInfo.InvariantCulture),
                ["tzName"] = _states.TimeZoneName,
                ["deviceModel"] = Device.Model,
                ["sessionCount"] = _appAnalytics.LaunchesAfterInstall,
                ["tags"] = QueryRequestHelper.InstalledApps(_states),
            },
        }, completion);
    }

    public void RemovePushSubscriptionPayload(CompletionHandler? completion)
    {
        if (_states == null)
            Log.Error("PushNotificationService.RemovePushSubscriptionPayload: no Service States");
        else
            Post(_states, "removePushSubscription", RemoveText, [], completion);
    }

    /// <param name="id">The message's.</param>
    public void ReportPushNotificationState(string id, PushNotificationState state)
    {
        if (_states == null)
            Log.Error("PushNotificationService.ReportPushNotificationState: no Service States");
        else
            Post(_states, "reportPushNotificationState", ReportText,
                new JsonObject { ["input"] = new JsonObject { ["id"] = id, ["state"] = state.ToString().ToLowerInvariant() } }, null);
    }

    private static void Post(IServiceStates states, string name, string text, JsonObject variables, CompletionHandler? completion) =>
        QueryPool.Post(new(name, RequestType.Notification, text, (tag, status, json) =>
        {
            var isComplete = status == QueryRequest.Status.Complete;
            if (isComplete)
                Log.Info($"PushNotificationService.LogCompletion: {tag}, data: {Json.Serialize(json)}");
            else if (states.HasServer(RequestType.Notification))
                Log.Error($"PushNotificationService.LogCompletion: {tag}, status: {status}, data: {(json == null ? "" : Json.Serialize(json))}");
            completion?.Invoke(isComplete);
        }), variables, states);
}
