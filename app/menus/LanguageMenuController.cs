namespace Ostrel.NoctovaPro;

/// <summary>Chooses the language of the next start. Only then nothing of the old one is left.</summary>
public sealed class LanguageMenuController : MenuController
{
    private LanguageNoticeMenuItem? _notice;

    /// <summary>All of them and the line above are to be seen at once.</summary>
    public override float DefaultItemHeight => 48;

    public override IMenuItem? CreateItem(Dictionary<string, object?> entry) => GetString(entry, "type") switch
    {
        "languages" => new NestedListMenuItem(GetString(entry, "name"), [.. Localization.LanguageNames], null, null),
        "languageNotice" => _notice = new LanguageNoticeMenuItem(GetString(entry, "text")!, GetString(entry, "templateName")),
        _ => base.CreateItem(entry),
    };

    protected override void InitParameters() => IntParameters = new()
    {
        ["Language"] = new(() => Localization.SupportedLanguages.ToList().IndexOf(Localization.NextLanguage),
            index =>
            {
                Localization.NextLanguage = Localization.SupportedLanguages[index];
                _notice?.Say();
            }),
    };
}
