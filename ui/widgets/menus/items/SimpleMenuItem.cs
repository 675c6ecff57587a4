namespace Ostrel;

/// <summary>A title with a comment and an icon that does something when it is pressed.</summary>
public class SimpleMenuItem(string? text, string? textColorTag, string? comment,
    string? icon, MenuPress press, string? templateName, string template = "ListItemSimple")
    : MenuItem(templateName ?? template)
{
    public override string Name => text ?? "";

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        if (textColorTag != null)
            row.TextColorTag = textColorTag;
        Restyle(row);
        AddIcon(row, builder, icon);
        row.Title = Localize(text);
        row.Comment = Localize(comment);
        BindPress(row, controller, builder, press.Button, press.Action, press.Parameter);
    }
}
