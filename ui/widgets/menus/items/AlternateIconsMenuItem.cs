/*
 * Fills a row with its texts and a preview of the icon, where the press parameter serves twice: it
 * names the texture and goes along with the action.
 */
namespace Ostrel;

/// <summary>Offers another icon for the program, and shows it.</summary>
public sealed class AlternateIconsMenuItem(string? text, string? comment, string? textColorTag, string? icon, MenuPress press, string? templateName)
    : MenuItem(templateName ?? "ListItemSimple")
{
    private const string Pictures = "Textures/Interface/AlternateIcons";

    public override string Name => text ?? "";

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        if (textColorTag != null)
            row.TextColorTag = textColorTag;
        // The picture goes on the icon's last child, so the order of children matters; without an
        // icon this is skipped.
        AddIcon(row, builder, icon)?.SceneObject.Children[^1].Get<SpriteBase>()?.SetTexture(Pictures, press.Parameter);
        row.Title = Localize(text);
        row.Comment = Localize(comment);
        row.CommentColorTag = "cellDarkTextColor";
        BindPress(row, controller, builder, press.Button, press.Action, press.Parameter);
    }
}
