/*
 * Posts one query built from the given tags and keeps the answer in two parts: the list of apps,
 * and the object that holds the other blocks. The constructor subscribes to the events that call
 * for a refresh and then sends the first request. Receive stores a part before it raises
 * DataFetchCompleted, so a handler that calls Data reads the new value.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service.Configs;

/// <summary>Asks the server for all blocks of configuration with one question: when it is made, each day, and after a long pause.</summary>
/// <remarks>Belongs to the main thread. What came last stays when a later answer fails.</remarks>
public sealed class ConfigDataProvider : IConfigDataProvider
{
    private const string AppsTag = "apps";
    private const string ReserveFileName = "reserve_apps.json";

    // The server knows the text by its hash: blanks and tabs are part of it.
    private const string Apps =
        "\n\t\t\tapps(filter: $filter) {\n\t\t\t\tid\n\t\t\t\ttitle\n\t\t\t\tname\n\t\t\t\tfeatureRate\n\t\t\t\tadserviceId\n\t\t\t\tbundleId"
        + "\n\t\t\t\ticon {\n\t\t\t\t\tid\n\t\t\t\t\tname\n\t\t\t\t\tcontentType\n\t\t\t\t\tsourceUrl\n\t\t\t\t\tsizes\n\t\t\t\t}"
        + "\n\t\t\t\tinApps {\n\t\t\t\t\tid\n\t\t\t\t\ttitle\n\t\t\t\t\tadserviceId\n\t\t\t\t}"
        + "\n\t\t\t\tmarketId\n\t\t\t\tmarketUrl(schema: native)\n\t\t\t\tplatform\n\t\t\t\tscheme\n\t\t\t\tbaseScheme\n\t\t\t}";

    private readonly IBaseServiceStates? _states;
    private readonly string[] _tags;
    /// <summary>
    /// Read at most once, and only when the list is asked for before the server's has come. A
    /// failed read is kept as null too, so its error is logged once.
    /// </summary>
    private readonly Lazy<JsonNode?> _reserve = new(GetReserveData);
    private JsonObject? _responseJson;
    private JsonArray? _responseJsonApps;

    public ConfigDataProvider(IBaseServiceStates? states, params string[] tags)
    {
        (_states, _tags) = (states, tags);
        // Either service may be absent: then only its trigger is missing, and the first request
        // still goes out.
        if (ServiceInitializer.Instance<AppAnalytics>() is { } analytics)
            analytics.NeedToRefreshData += RequestData;
        if (ServiceInitializer.Instance<IUpdateManager>() is { } updates)
            updates.DayPassed += RequestData;
        // Has to follow the assignment of the states and tags, which it reads.
        RequestData();
    }

    public event DataFetchCompletedEventHandler? DataFetchCompleted;

    /// <summary>The list "apps" is there from the start: the shipped one serves until another comes.</summary>
    public JsonNode? Data(string tag) => tag == AppsTag ? _responseJsonApps ?? _reserve.Value : _responseJson?[tag];

    /// <summary>
    /// The tag "config" alone gives "query app  { app { id config  }  }". The double blanks come
    /// from the empty filter, the blank behind each tag and the empty apps part. The order of the
    /// tags shows in the text as well.
    /// </summary>
    internal static string QueryText(IReadOnlyList<string> tags)
    {
        var (filter, apps) = tags.Contains(AppsTag) ? ("($filter: AppFilterInput!)", Apps) : ("", "");
        var blocks = string.Concat(tags.Where(tag => tag != AppsTag).Select(tag => tag + " "));
        return $"query app {filter} {{ app {{ id {blocks} }} {apps} }}";
    }

    private static JsonNode? GetReserveData()
    {
        var text = Utils.LoadTextFromStreamingAssets(ReserveFileName);
        if (string.IsNullOrEmpty(text))
        {
            Log.Error("ConfigDataProvider.GetReserveData(): Can't load reserve_apps!");
            return null;
        }
        if (Json.TryParse(text) is { } apps)
            return apps;
        Log.Error("ConfigDataProvider.GetReserveData(): Can't parse reserve_apps!");
        return null;
    }

    private void RequestData()
    {
        if (_states == null)
            return;
        // Servers know the program under this platform.
        var variables = new JsonObject { ["filter"] = new JsonObject { ["platforms"] = new JsonArray("android") } };
        QueryPool.Post(new("app", QueryText(_tags), Receive) { Tags = ["app", AppsTag] }, variables, _states);
    }

    private void Receive(string? tag, QueryRequest.Status status, JsonNode? json)
    {
        if (status != QueryRequest.Status.Complete)
        {
            // The states can't be null here, as nothing is posted without them. Without a main
            // server a failure is expected and stays out of the log.
            if (_states!.HasServer(RequestType.Main))
                Log.Error($"ConfigDataProvider.RequestData(): {status}");
            return;
        }
        Log.Info("ConfigDataProvider.RequestData(): file loaded!");
        // JSON of another kind than its tag calls for matches neither branch: nothing is replaced
        // and no event is raised.
        if (tag == AppsTag && json is JsonArray apps)
        {
            _responseJsonApps = apps;
            DataFetchCompleted?.Invoke(AppsTag);
        }
        else if (tag == "app" && json is JsonObject app)
        {
            _responseJson = app;
            // The whole object is already replaced, so a handler for one block can read the others
            // too. A block that is null or absent raises no event.
            foreach (var block in _tags)
                if (app[block] != null)
                    DataFetchCompleted?.Invoke(block);
        }
    }
}
