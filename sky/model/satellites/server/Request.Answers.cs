using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Sky.Satellites;

// How the answers are read. Null stands for a failure, which is nothing to report: a program without a network is no fault.
public partial class Request
{
    private void ParseCategories(JsonNode? node, Action<IReadOnlyList<Category>> completion)
    {
        if (node is JsonArray list)
        {
            Save(node);
            completion([.. list.Select(ParseCategory).OfType<Category>()]);
            return;
        }
        if (node != null)
            Log.Error($"SatelliteRequest.ParseCategoriesResponse: can't parse: no list json: {node.ToJsonString()}");
        completion([]);
    }

    private static Category? ParseCategory(JsonNode? node)
    {
        if (node is not JsonObject)
            return null;
        var parts = node.Member("categories") as JsonArray;
        List<Category> subCategories = [.. parts?.Select(ParseCategory).OfType<Category>() ?? []];
        var (name, satellites) = (node.Member("content").Text("name"), node.Member("satellites").Whole("totalCount") ?? 0);
        return new(node.Text("id"), name, satellites, (parts?.Count ?? 0) - subCategories.Count) { SubCategories = subCategories };
    }

    private void ParsePage(JsonNode? node, string identifier, Action<Category, IReadOnlyList<Satellite>?> completion)
    {
        var list = node.Member("satellites");
        if (list.Member("edges") is not JsonArray edges)
        {
            if (node != null)
                Log.Error($"SatelliteRequest.ParseCategoryResponse: can't parse: no satellites json: {node.ToJsonString()}");
            completion(new(identifier), null);
            return;
        }
        var name = node.Member("content").Text("name");
        if (edges.Count == 0)
        {
            completion(new(identifier, name, 0), []);
            return;
        }
        var satellites = Make(edges.Select(static edge => edge.Member("node")));
        Save(node!);

        var page = new Category(identifier, name, list.Whole("totalCount") ?? 0, edges.Count - satellites.Count) { Cursor = edges[^1].Text("cursor") };
        foreach (var satellite in satellites)
            page.AddOrReplace(satellite);
        completion(page, satellites);
    }

    private void ParseSatellites(JsonNode? node, Action<IReadOnlyList<Satellite>?> completion)
    {
        if (node is not JsonArray list)
        {
            completion(null);
            return;
        }
        var satellites = Make(list);
        if (satellites.Count > 0)
            Save(node);
        completion(satellites);
    }

    private void ParseSearch(JsonNode? node, string key, Action<string, string?, IReadOnlyList<Satellite>?> completion)
    {
        if (node.Member("satellites") is JsonArray list)
        {
            completion(key, node.Text("bookmark"), Make(list));
            return;
        }
        if (node != null)
            Log.Error($"SatelliteRequest.ParseSearchResponse: can't parse: no satellites json: {node.ToJsonString()}");
        completion(key, null, null);
    }

    /// <summary>Of the server's records; the catalogue keeps them too.</summary>
    private List<Satellite> Make(IEnumerable<JsonNode?> nodes)
    {
        List<Data.Satellite> records = [.. nodes.Select(SkyObjectsDataDownloader.ParseSkyObject).OfType<Data.Satellite>()];
        ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Merge(records);
        return parentObject == null ? [] : [.. records.Select(record => SatelliteFactory.Create(record, parentObject)).OfType<Satellite>()];
    }
}
