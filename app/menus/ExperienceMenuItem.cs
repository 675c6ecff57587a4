/*
 * Hands title, icon and press to SimpleMenuItem together with a template of its own, but fills the
 * row itself.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A row with a longer text below its title.</summary>
public sealed class ExperienceMenuItem(string? text, string? description, string? icon, MenuPress press)
    : SimpleMenuItem(text, null, null, icon, press, null, "ListItemExperience")
{
    private readonly MenuPress _press = press;
    private readonly string? _icon = icon;

    public override float Space => OwnHeight(Controller?.DefaultItemHeight ?? 0);

    /// <summary>
    /// The base method isn't called, so title, description, icon and press all have to be set here.
    /// </summary>
    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.Title = Localize(Name);
        row.Description = Localize(description);
        AddIcon(row, builder, _icon);
        BindPress(row, controller, builder, _press.Button, _press.Action, _press.Parameter);
    }
}
