using System.Text.Json.Nodes;

namespace Ostrel.Service.Gallery;

/// <summary>An address that belongs to a picture or an article, with what it is to it.</summary>
/// <param name="Relations">In small letters: "author", "image", "text", "canonical", "related" ...</param>
public sealed record MediaLink(string? Title, string? Url, string[] Relations)
{
    public MediaLink(string? title, string? url) : this(title, url, []) { }

    /// <summary>From "title", "href" and "rel", whose words have single spaces between them.</summary>
    public MediaLink(JsonObject node) : this(JsonHelper.ParseString(node["title"]), JsonHelper.ParseString(node["href"]),
        JsonHelper.ParseString(node["rel"])?.ToLowerInvariant().Split(' ') ?? [])
    {
    }

    public bool IsCanonical => Is("canonical");
    public bool IsRelated => Is("related");
    public bool IsAuthor => Is("author");

    private bool Is(string relation) => !string.IsNullOrEmpty(Url) && Relations.Contains(relation);
}
