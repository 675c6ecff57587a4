namespace Ostrel;

/// <summary>Tells how long before an event the user is reminded, and leads to where that is set.</summary>
public sealed class ReminderMenuItem(string? icon, string? templateName) : MenuItem(templateName ?? "ListItemReminder")
{
    public override string Name => "Reminder";

    public override void Update(IMenuController controller, SceneObject parent) => Row?.Comment = controller.GetValue<string>("ReminderAlert") ?? "";

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        BindPress(row, controller, builder, "ChildButton", "OpenReminder", null);
        AddIcon(row, builder, icon);
        row.Title = Localization.Localize("COMMON_ALERT", "common");
        row.CommentColorTag = "cellDarkTextColor";
    }
}
