namespace Ostrel.NoctovaPro;

/// <summary>Says that another language waits for the next start, in that language: who can't read the present one reads this.</summary>
public sealed class LanguageNoticeMenuItem(string text, string? template) : MenuItem(template ?? "ListItemText")
{
    public override string Name => text;
    public override float Space => OwnHeight(Controller?.DefaultItemHeight ?? 0);

    public void Say() => Row?.Title = Localization.Localize(text, language: Localization.NextLanguage);

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.MouseControl = false;
        Say();
    }
}
