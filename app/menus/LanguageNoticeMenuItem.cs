namespace Ostrel.NoctovaPro;

/// <summary>Says that another language waits for the next start, in that language: who can't read the present one reads this.</summary>
public sealed class LanguageNoticeMenuItem(string text, string? template) : MenuItem(template ?? "ListItemText")
{
    private string? _language;

    public override string Name => text;
    public override float Space => OwnHeight(_controller?.DefaultItemHeight ?? 0);

    public override void Update(IMenuController controller, SceneObject parent) => Say();

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.MouseControl = false;
        Say();
    }

    private void Say()
    {
        if (Localization.NextLanguage is var next && next != _language)
            _control?.Title = Localization.Localize(text, language: _language = next);
    }
}
