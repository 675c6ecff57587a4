/*
 * Shows one localized text in a row that takes no presses and is at least as high as the
 * controller's default.
 */
namespace Ostrel;

/// <summary>A line to read.</summary>
public sealed class TextMenuItem(string? name, string? text, string? templateName) : MenuItem(templateName ?? "ListItemText")
{
    public override string Name => name ?? "";
    public override float Space => OwnHeight(Controller?.DefaultItemHeight ?? 0);

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.Title = Localize(text);
        row.MouseControl = false;
    }
}
