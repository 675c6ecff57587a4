using Ostrel.Markdown;

namespace Ostrel.Sky;

// Texts written for the object itself, or else for its kind. What nobody has written is left out.
public sealed partial class ObjectInfoProvider
{
    internal const string HintTable = "objectHints", MeteorsByDay = "hint_DaytimeMeteors";
    private const string InfoTable = "info", InfoPrefix = "info_";

    public string? WikiLink => GetObjectLocalizationByTag("wiki_", "wiki");

    public IBlock[] Description
    {
        get
        {
            var text = LocalizationExtensions.Localize(InfoPrefix, SkyObjectsInfoProvider.GetTextTags(CurrentObject), InfoTable, useDefault: false);
            if (string.IsNullOrEmpty(text))
                text = Kinds.Select(static kind => Written(InfoPrefix + kind, InfoTable)).FirstOrDefault(static text => text != null);
            return MarkdownParser.Parse(text);
        }
    }

    /// <summary>What the object is, in fewer and fewer words.</summary>
    private string[] Kinds => CurrentObject switch
    {
        Constellation { ConstellationType: ConstellationType.Asterism } => ["Asterism"],
        Star star when StarCompanion.Beside(star.Id) != null => ["DoubleStar", star.Type.ToString()],
        DeepSpaceObject cloud => [cloud.DeepSpaceType.ToString(), cloud.GlobalObjectType.ToString(), cloud.Type.ToString()],
        var other => [other.Type.ToString()],
    };

    /// <summary>For what the present sky shows: binoculars don't help where they show nothing, and nothing helps where no telescope does.</summary>
    public IBlock[]? Hints
    {
        get
        {
            var magnitude = MagnitudeOf(_timeProvider.Jd);
            var text = magnitude.IsTooFaint() ? null
                : CurrentObject is Meteor { IsByDay: true } ? Written(MeteorsByDay, HintTable)
                : (magnitude.IsTooFaintForBinoculars() ? GetObjectLocalizationByTag("hintFaint_", HintTable) : null)
                    ?? GetObjectLocalizationByTag("hint_", HintTable);
            return text == null ? null : MarkdownParser.Parse(text);
        }
    }

    private static string? Written(string key, string table) => Localization.Localize(key, table) is { Length: > 0 } text && text != key ? text : null;

    private string? GetObjectLocalizationByTag(string prefix, string table) => SkyObjectsInfoProvider.GetTextTags(CurrentObject) is [var tag, ..]
        ? Written(prefix + tag, table) ?? Kinds.Select(kind => Written(prefix + kind, table)).FirstOrDefault(static text => text != null)
        : null;
}
