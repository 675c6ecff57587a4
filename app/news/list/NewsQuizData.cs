using System.Text.Json.Nodes;
using Ostrel.Service.Media;
using Ostrel.Sky.Data;

namespace Ostrel.NoctovaPro;

/// <summary>A quiz that the server offers above the articles.</summary>
/// <param name="Url">Of its page.</param>
public sealed record NewsQuizData(string Title, string ButtonText, string Url, MediaItem<ImageContent>? MediaItem)
{
    /// <param name="site">The pages of all quizzes lie there.</param>
    /// <param name="promoQuiz">The server's answer; null without an id.</param>
    public static NewsQuizData? Parse(JsonNode? promoQuiz, string site, string language)
    {
        if (promoQuiz.Text("id") is not { Length: > 0 } id)
            return null;
        var content = promoQuiz.Member("content");
        MediaItem<ImageContent>? picture = null;
        try
        {
            picture = content.Member("mediaItem") is { } node ? new(node) : null;
        }
        catch (FormatException e)
        {
            Log.Error($"The picture of a quiz can't be read: {e.Message}");
        }
        return new(content.Text("title") ?? "", content.Text("startButton") ?? "",
            $"{site}/{Uri.EscapeDataString(language)}/quiz/{Uri.EscapeDataString(id)}", picture);
    }
}
