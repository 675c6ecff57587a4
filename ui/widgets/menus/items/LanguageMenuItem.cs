namespace Ostrel;

/// <summary>Tells the language and leads to where it is chosen.</summary>
public sealed class LanguageMenuItem(string? text, MenuPress press, string? templateName) : MenuItem(templateName ?? "ListItemLanguage")
{
    private const string Placeholder = "%{RT_CURLANG}";

    private int _updated;

    public override string Name => "Language";

    public static string GetTitle(string? text)
    {
        var title = Localize(text);
        return title.Contains(Placeholder, StringComparison.Ordinal)
            ? title.Replace(Placeholder, Localization.Localize("COMMON_LANG_" + Localization.ActiveLanguage.ToUpperInvariant(), "common"),
                StringComparison.Ordinal)
            : title;
    }

    /// <summary>Another one is chosen on a page of its own: it is enough to look when this one comes back.</summary>
    public override void Update(IMenuController controller, SceneObject parent)
    {
        if (Clock.Frame > _updated + 1)
            ShowChosen();
        _updated = Clock.Frame;
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        AddIcon(row, builder, "language");
        row.Title = GetTitle(text);
        ShowChosen();
        BindPress(row, controller, builder, press.Button, press.Action, null);
    }

    /// <summary>The language of the next start, or the choice would seem to be lost.</summary>
    private void ShowChosen()
    {
        var chosen = Localization.SupportedLanguages.ToList().IndexOf(Localization.NextLanguage);
        if (chosen >= 0)
            Row?.GetChildRecursively<SpriteText>("Value")?.Text = Localization.LanguageNames[chosen];
    }
}
