/*
 * Keeps the first view, last view and number of views under each tutorial's tag, in memory and as
 * one JSON text in _state. The constructor reads that text once. LogView changes one entry and
 * writes all of them back, and ViewData only looks up.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro;

/// <summary>How often and when each tutorial was read, kept from run to run.</summary>
internal sealed class ExperienceData
{
    /// <summary>
    /// These names stand in the saved text. With one renamed, Load would stop at the first entry
    /// saved under the old name.
    /// </summary>
    private const string First = "first_view_jd";
    private const string Last = "last_view_jd";
    private const string Count = "view_count";

    private readonly StringState _state = new(null, "TutorialAnalytics", "Analytics");
    private readonly Dictionary<string, Data> _views = [];

    public ExperienceData() => Load();

    public Data? ViewData(Tutorial tutorial) => _views.TryGetValue(tutorial.TutorialTag, out var data) ? data : null;

    public void LogView(Tutorial tutorial)
    {
        var now = Moment(TimeUtils.GetNowJD());
        // A first view sets both moments to now and the count to 1; later ones keep FirstView.
        _views[tutorial.TutorialTag] = ViewData(tutorial) is { } known ? known with { LastView = now, ViewCount = known.ViewCount + 1 } : new(now, now, 1);
        Save();
    }

    private static AstroDate Moment(double jd) => new(jd, AstronomyTimeZoneInfo.Utc);

    /// <summary>What stands before the first damage counts.</summary>
    private void Load()
    {
        if (_state.Value is not { Length: > 0 } text)
            return;
        try
        {
            // An entry is taken only after its three numbers were read, so never by halves. Those
            // behind a damaged one are not loaded, and the next Save writes without them.
            foreach (var (tag, node) in Json.Parse(text) as JsonObject ?? throw new FormatException("It is no object"))
                _views[tag] = new(Moment(Number(node, First)), Moment(Number(node, Last)), (int)Number(node, Count));
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            Log.Error($"ExperienceData.Load: {e.Message} json: {text}");
        }

        static double Number(JsonNode? view, string key) =>
            JsonHelper.ParseDouble((view as JsonObject)?[key]) ?? throw new FormatException($"A view has no {key}");
    }

    private void Save() => _state.Value = Json.Serialize(new JsonObject(_views.Select(view => KeyValuePair.Create(view.Key, (JsonNode?)new JsonObject
    {
        [First] = view.Value.FirstView.Jd,
        [Last] = view.Value.LastView.Jd,
        [Count] = view.Value.ViewCount,
    }))));

    /// <summary>Moments in UTC.</summary>
    public readonly record struct Data(AstroDate FirstView, AstroDate LastView, int ViewCount);
}
