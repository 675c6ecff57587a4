using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Sky.Satellites;

/// <summary>One question about the server's list of satellites. It is answered from the last answer on disk, or by the server.</summary>
/// <remarks>Belongs to the main thread. Whoever asks the server hears back once, after a failure with nothing.</remarks>
/// <param name="states">Without them there is no server either.</param>
/// <param name="parentObject">The Earth.</param>
public partial class Request(IBaseServiceStates? states, SolarObject? parentObject)
{
    private const string CategoriesTag = "satelliteMasterCategories", CategoryTag = "satelliteCategory",
        SatelliteTag = "satellite", SatellitesTag = "satellites", SearchTag = "searchSatellite";

    private static readonly Dictionary<string, string> _types = new()
    {
        ["langCode"] = "LangCode",
        ["id"] = "SatelliteID!",
        ["ids"] = "[SatelliteID!]!",
        ["categoryId"] = "SatelliteCategoryID!",
        ["satelliteInCategoryAfter"] = "SatelliteCursor",
        ["searchKey"] = "String!",
        ["searchBookmark"] = "String",
    };

    private readonly JsonObject _variables = [];
    private string _tag = "";
    private string _selection = "";
    private string? _cacheFile;
    private bool _saveToCache;
    private Action<JsonNode?> _parse = static _ => { };

    /// <summary>The master categories; none after a failure.</summary>
    public Request Categories(Action<IReadOnlyList<Category>> completion)
    {
        _variables["langCode"] = states?.Language;
        (_tag, _cacheFile, _parse) = (CategoriesTag, "Categories.json", node => ParseCategories(node, completion));
        _selection =
            "satelliteMasterCategories { id content(langCode: $langCode) { name } "
                + "categories { id content(langCode: $langCode) { name } satellites { totalCount } } }";
        return this;
    }

    /// <summary>A page of a category: the category as the page shows it, and its satellites; null for them after a failure.</summary>
    /// <param name="categoryIdentifier">Which one.</param>
    /// <param name="cursor">Where the last page ended; null for the first.</param>
    /// <param name="completion">Called with the answer.</param>
    public Request CategorySatellites(string categoryIdentifier, string? cursor, Action<Category, IReadOnlyList<Satellite>?> completion)
    {
        if (cursor == "")
            cursor = null;
        (_variables["langCode"], _variables["categoryId"], _variables["satelliteInCategoryAfter"]) = (states?.Language, categoryIdentifier, cursor);
        (_tag, _parse) = (CategoryTag, node => ParsePage(node, categoryIdentifier, completion));

        // Only first pages are kept, and the name of a file must be a plain one.
        _cacheFile = cursor == null && categoryIdentifier.All(static it => char.IsAsciiLetterOrDigit(it) || it is '-' or '_') ? categoryIdentifier : null;
        _selection =
            $"satelliteCategory(id: $categoryId) {{ content(langCode: $langCode) {{ name }} id "
                + "satellites (after: $satelliteInCategoryAfter) { totalCount "
                + $"edges {{ cursor node {{ {Fields} }} }} }} }}";
        return this;
    }

    /// <summary>One satellite by its number; null for one that the server doesn't know, and after a failure.</summary>
    public Request Satellite(string identifier, Action<Satellite?> completion)
    {
        _variables["id"] = PadId(identifier);
        (_tag, _selection, _parse) = (SatelliteTag, $"satellite(id: $id) {{ {Fields} }}", node => completion(Make([node]) is [var one, ..] ? one : null));
        return this;
    }

    /// <summary>Several of them; null after a failure.</summary>
    public Request Satellites(IEnumerable<string> identifiers, Action<IReadOnlyList<Satellite>?> completion)
    {
        _variables["ids"] = new JsonArray([.. identifiers.Select(static one => (JsonNode)PadId(one))]);
        (_tag, _cacheFile, _selection, _parse) =
            (SatellitesTag, "list.json", $"satellites(ids: $ids) {{ {Fields} }}", node => ParseSatellites(node, completion));
        return this;
    }

    /// <summary>
    /// A page of what the server finds for a text: that text, the bookmark of the next page, and the satellites; null for them after a failure.
    /// </summary>
    /// <param name="key">The text.</param>
    /// <param name="bookmark">Of the page before; null for the first one.</param>
    /// <param name="completion">Called with the answer.</param>
    public Request Search(string key, string? bookmark, Action<string, string?, IReadOnlyList<Satellite>?> completion)
    {
        (_variables["searchKey"], _variables["searchBookmark"]) = (key, string.IsNullOrEmpty(bookmark) ? null : bookmark);
        (_tag, _parse) = (SearchTag, node => ParseSearch(node, key, completion));
        _selection = $"searchSatellite(key: $searchKey, bookmark: $searchBookmark) {{ bookmark satellites {{ {Fields} }} }}";
        return this;
    }

    /// <summary>Answers at once from the disk, if there is an answer.</summary>
    public void Local()
    {
        if (CachePath is not { } path || !File.Exists(path))
            return;
        JsonNode? node;
        try
        {
            node = BinaryJson.Read(File.ReadAllBytes(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"SatelliteRequest.Load{Subject}: can't load: {e.Message}");
            return;
        }
        _parse(node);
    }

    /// <summary>Asks the server.</summary>
    /// <param name="saveToCache">For the next <see cref="Local"/>.</param>
    public void Post(bool saveToCache)
    {
        _saveToCache = saveToCache;
        var declarations = string.Join(", ", _variables.Select(static one => $"${one.Key}: {_types[one.Key]}"));
        var request = new QueryRequest(_tag, $"query {_tag}({declarations}) {{ {_selection}\n }}",
            (_, status, node) => _parse(status == QueryRequest.Status.Complete ? node ?? new JsonObject() : null));
        Send(request, _variables);
    }

    private static string PadId(string identifier) => identifier.PadLeft(5, '0');

    private static string Fields => Data.SkyObjectsDataDownloader.SatelliteFields_QueryPart;

    private string Subject => _tag switch { CategoriesTag => "Categories", CategoryTag => "Category", _ => "Satellites" };

    /// <summary>For tests.</summary>
    protected virtual void Send(QueryRequest request, JsonObject variables)
    {
        if (states != null)
            QueryPool.Post(request, variables, states);
        else
            Dispatcher.Add(() => request.Completion?.Invoke(request.QueryName, QueryRequest.Status.ConnectionError, null));
    }

    private string? CachePath => _cacheFile == null ? null : Path.Combine(Paths.TemporaryCachePath, "satellites_v2", _cacheFile);

    private void Save(JsonNode node)
    {
        if (!_saveToCache || CachePath is not { } path)
            return;
        try
        {
            AtomicFile.Write(path, BinaryJson.Write(node));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"SatelliteRequest.Save{Subject}: can't save: {e.Message}");
        }
    }
}
