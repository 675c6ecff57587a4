using System.Globalization;
using Ostrel.Markdown;

namespace Ostrel.Interface.Blocks;

/// <summary>Finds the template that shows a block of a text.</summary>
public static class BlockProvider
{
    /// <summary>The places where texts are shown, each with templates of its own.</summary>
    public enum TemplateType { NewsFeed = 0, Calendar = 1, InfoCard = 2, Quizzes = 3 }

    /// <summary>It holds an <see cref="InfoBlock"/>. Null for a block that can't be shown.</summary>
    public static Template? Template(IBlock? block, TemplateType set)
    {
        if (TemplateName(block) is { Length: > 0 } name)
            return Resources.Load<Template>($"{TemplatePrefix(set)}/{name}");
        Log.Error("Unknown Markdown block type");
        return null;
    }

    public static string TemplateName(IBlock? block) => block switch
    {
        Markdown.TextBlock => "TextBlock",
        Markdown.HeaderBlock header => string.Create(CultureInfo.InvariantCulture, $"HeaderBlock{header.Level}"),
        Markdown.OrderedListBlock => "OrderedListBlock",
        Markdown.UnorderedListBlock => "UnorderedListBlock",
        Markdown.TextImageBlock => "TextImageBlock",
        Markdown.SeparatorBlock => "SeparatorBlock",
        _ => "",
    };

    public static string TemplatePrefix(TemplateType set) => "Templates/Interface/" + set switch
    {
        TemplateType.Calendar => "Calendar",
        TemplateType.InfoCard => "InfoCard",
        TemplateType.Quizzes => "Quizzes",
        _ => "NewsFeed",
    } + "/Blocks";
}
