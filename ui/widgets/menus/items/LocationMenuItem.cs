/*
 * Shows the place and its comment as the controller has them at each Update, and performs
 * OpenLocation on a press.
 */
namespace Ostrel;

/// <summary>Names the user's place and leads to its choice.</summary>
public sealed class LocationMenuItem(string? templateName) : MenuItem(templateName ?? "ListItemLocation")
{
    public override string Name => "Location";

    public override void Update(IMenuController controller, SceneObject parent)
    {
        // Null becomes an empty text, so a value that is gone doesn't leave the old one standing.
        Row?.Title = controller.GetValue<string>("Location") ?? "";
        Row?.Comment = controller.GetValue<string>("LocationComment") ?? "";
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        AddIcon(row, builder, "location");
        BindPress(row, controller, builder, "ChildButton", "OpenLocation", null);
    }
}
