using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Ostrel.Content;

/// <summary>What all articles of a language share: the heading of their contents, and the subjects, each of which begins with "# id: Title".</summary>
internal sealed partial class NewsTopics
{
    private readonly Dictionary<string, JsonObject> _topics = [];
    private readonly string _path;

    public NewsTopics(string path)
    {
        _path = path;
        var text = NewsText.Read(path, "contents");
        Contents = text["contents"];
        var parts = Heading().Split(text.Body);
        for (var i = 1; i + 2 < parts.Length; i += 3)
            _topics[parts[i]] = new()
            {
                ["id"] = parts[i],
                ["content"] = new JsonObject { ["title"] = parts[i + 1].Trim(), ["description"] = parts[i + 2].Trim() },
            };
    }

    public string Contents { get; }

    public JsonNode this[string id] => _topics.GetValueOrDefault(id)?.DeepClone() ?? throw new StepException($"{_path} has no topic \"{id}\"");

    [GeneratedRegex("^# ([a-z-]+): (.+)$", RegexOptions.Multiline)]
    private static partial Regex Heading();
}
