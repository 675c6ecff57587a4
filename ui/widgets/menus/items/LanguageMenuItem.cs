namespace Ostrel;

/// <summary>Tells the language and leads to where it is chosen.</summary>
public sealed class LanguageMenuItem(string? text, MenuPress press, string? templateName) : MenuItem(templateName ?? "ListItemLanguage")
{
    private const string Placeholder = "%{RT_CURLANG}";

    public override string Name => "Language";

    public static string GetTitle(string? text)
    {
        var title = Localize(text);
        return title.Contains(Placeholder, StringComparison.Ordinal)
            ? title.Replace(Placeholder, Localization.Localize("COMMON_LANG_" + Localization.activeLanguage.ToUpperInvariant(), "common"),
                StringComparison.Ordinal)
            : title;
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        AddIcon(row, builder, "language");
        row.Title = GetTitle(text);
        var present = Localization.SupportedLanguages.ToList().IndexOf(Localization.activeLanguage);
        if (present >= 0)
            row.GetChildRecursively<SpriteText>("Value")?.Text = Localization.LanguageNames[present];
        BindPress(row, controller, builder, press.Button, press.Action, null);
    }
}
