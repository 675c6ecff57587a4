/*
 * Fills the system's search and turns what is opened there back into events. Reindex deletes the
 * old items, then Index hands over the new ones, and its callback stores the outcome and raises
 * IndexCompleted. OnObjectsUpdated does the same for the satellites alone. In the other direction
 * ParseExternalActivity reads an identifier and raises the event for a screen, an article or an
 * object. The runs share _isIndexing, and the stored preferences decide whether a later call has
 * work to do.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.Sky;

/// <inheritdoc cref="ISpotlightAggregator"/>
public abstract partial class SpotlightAggregator : ISpotlightAggregator, IDisposable
{
    private const string LastLanguageKey = "LastSpotlightLanguage";
    private const string IndexingCompletedKey = "IsSpotlightIndexingCompleted";
    private const string SatelliteCollectComplitedKey = "IsSpotlightSatelliteCollectComplited";

    /// <summary>
    /// Set while a run waits for its callbacks; Reindex and OnObjectsUpdated return at once as long
    /// as it holds. Index sets it again because the satellites' path arrives there without it.
    /// </summary>
    private bool _isIndexing;

    /// <summary>
    /// The subscription lets SkyObjects keep this object alive until Dispose removes it.
    /// </summary>
    protected SpotlightAggregator() => SkyObjects?.ObjectsUpdated += OnObjectsUpdated;

    public event IndexingCompletionDelegate? IndexCompleted;
    public event NewsOpenedEventHandler? NewsOpened;
    public event TagOpenedEventHandler? TagOpened;
    public event ObjectOpenedEventHandler? ObjectOpened;

    protected ISkyObjectsInfoProvider? InfoProvider { get; } = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
    protected IObjects? SkyObjects { get; } = ServiceInitializer.Instance<IObjects>();

    private static bool IsReindexRequired => Versions.IsNewVersionLaunch || PreferencesEx.GetString(LastLanguageKey) != Localization.ActiveLanguage
        || !PreferencesEx.GetBool(IndexingCompletedKey);

    public void Dispose()
    {
        SkyObjects?.ObjectsUpdated -= OnObjectsUpdated;
        GC.SuppressFinalize(this);
    }

    public virtual void Reindex(bool force)
    {
        // Force skips only the test of need: a run under way or an unavailable search still stops
        // it.
        if (!Spotlight.IsIndexingAvailable || _isIndexing || (!force && !IsReindexRequired))
            return;
        _isIndexing = true;
        Spotlight.Instance?.DeleteAllItems(status =>
        {
            if (status == 0)
            {
                Index(CollectAllItems());
                return;
            }

            // Cleared before Complete, so that a listener of IndexCompleted can call Reindex again
            // from its handler.
            _isIndexing = false;
            PreferencesEx.SetBool(SatelliteCollectComplitedKey, false);
            Complete(false);
        });
    }

    public virtual void ParseExternalActivity(string userInfo)
    {
        if (Json.Deserialize(userInfo) is not Dictionary<string, object?> info)
        {
            Log.Error("SpotlightAggregator.OnExternalActivity.Can't parse userInfo");
            return;
        }

        if (info.GetValueOrDefault("userInfo") is not string identifier)
        {
            Log.Error("SpotlightAggregator.OnExternalActivity.Can't find url");
            return;
        }

        if (After(identifier, TagsExternalKey) is { } tag)
        {
            Report("FunctionTag", tag);
            TagOpened?.Invoke(tag);
        }
        else if (After(identifier, NewsExternalKey) is { } article)
        {
            Report("News", article);
            NewsOpened?.Invoke(article);
        }
        else if (ObjectPattern().Match(identifier) is { Success: true } match)
        {
            // A number that is too long names nothing.
            if (!int.TryParse(match.Groups[1].Value, out var type) || !int.TryParse(match.Groups[2].Value, out var id))
            {
                Log.Error("SpotlightAggregator.OnExternalActivity.Can't parse userInfo");
                return;
            }

            Report("SkyObject", InfoProvider.GetAnalyticsTag(SkyObjects?.SkyObject((SkyObjectType)type, id)));
            ObjectOpened?.Invoke(type, id);
        }
    }

    /// <summary>
    /// Must match what Identifier writes. It is tied to the start only, so
    /// "typeID=3&amp;objectID=7" followed by other text still gives 3 and 7.
    /// </summary>
    [GeneratedRegex("^typeID=([0-9]+)&objectID=([0-9]+)")]
    private static partial Regex ObjectPattern();

    /// <summary>
    /// The key may stand anywhere in the text. Nothing behind it gives an empty string, not null,
    /// so the caller still takes that branch.
    /// </summary>
    private static string? After(string text, string key) =>
        text.IndexOf(key, StringComparison.Ordinal) is >= 0 and var start ? text[(start + key.Length)..] : null;

    private static void Report(string action, string? url) =>
        Analytics.LogEvent("ExternalOpenSpotlight", action,
            new OrderedDictionary<string, string?> { ["Localization"] = Localization.ActiveLanguage, ["URL"] = url });

    private void Complete(bool result)
    {
        PreferencesEx.SetBool(IndexingCompletedKey, result);
        IndexCompleted?.Invoke(result);
    }

    /// <summary>
    /// Shared by full and partial runs, so indexing just the satellites also rewrites the language
    /// and completion flag and raises IndexCompleted.
    /// </summary>
    private void Index(IReadOnlyList<Spotlight.Item> items)
    {
        _isIndexing = true;
        Spotlight.Instance?.IndexItems(items, status =>
        {
            var isDone = status == 0;
            if (!isDone)
                Log.Error("SpotlightAggregator: can't index items");
            // The next change of the satellites brings them in anew.
            PreferencesEx.SetBool(SatelliteCollectComplitedKey, false);
            PreferencesEx.SetString(LastLanguageKey, isDone ? Localization.ActiveLanguage : "");
            _isIndexing = false;
            Complete(isDone);
        });
    }

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? objects)
    {
        if (type != SkyObjectType.Satellite || !Spotlight.IsIndexingAvailable || _isIndexing || PreferencesEx.GetBool(SatelliteCollectComplitedKey))
            return;
        // The satellites are looked up twice, here for deletion and again in the callback, so the
        // items carry the state of that later moment. If deletion fails, nothing is indexed and
        // IndexCompleted isn't raised.
        Spotlight.Instance?.DeleteItems([.. Satellites().Select(Identifier)], status =>
        {
            if (status == 0)
                Index(CollectSatellites());
            else
                Log.Error("SpotlightAggregator: can't delete satellite items");
        });
    }

    /// <summary>
    /// The type goes in as its number, so renumbering SkyObjectType would make items already in the
    /// search open something else.
    /// </summary>
    private static string Identifier(SkyObject obj) => string.Create(CultureInfo.InvariantCulture, $"typeID={(int)obj.Type}&objectID={obj.Id}");
}
