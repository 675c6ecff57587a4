using System.Text.Json.Nodes;

namespace Ostrel.Server;

/// <summary>A list of changes of which each page is asked for with the cursor of the last one.</summary>
public sealed class ChangesFeed
{
    private readonly List<JsonObject> _edges = [];

    /// <summary>For questions that don't name one.</summary>
    public int PageSize { get; set; } = 100;

    public void Add(JsonObject node, bool removed = false)
    {
        lock (_edges)
            _edges.Add(new() { ["cursor"] = $"c{_edges.Count + 1}", ["removed"] = removed, ["node"] = node });
    }

    /// <summary>The page after the cursor "after", of "first" changes.</summary>
    public JsonObject Page(JsonObject? variables)
    {
        var start = (string?)variables?["after"] is { Length: > 0 } after ? int.Parse(after[1..]) : 0;
        lock (_edges)
        {
            var page = _edges.Skip(start).Take((int?)variables?["first"] ?? PageSize).Select(edge => edge.DeepClone());
            return new() { ["totalCount"] = _edges.Count, ["offset"] = start, ["edges"] = new JsonArray([.. page]) };
        }
    }
}
