/*
 * Shows a boolean setting with up to two rows: one that can be switched, and a disabled one made
 * on demand. Create builds both, and Control picks one by IsEnabled, so the height and Update
 * concern the row in use. A press changes the switch, whose event writes the setting; Update goes
 * the other way and copies the setting to the switch.
 */
namespace Ostrel;

/// <summary>A setting that is on or off.</summary>
public sealed class SwitcherMenuItem(string? text, string? name, string? comment, string? description, string? icon, string? templateName)
    : MenuItem(templateName ?? "ListItemSwitcher")
{
    // Made when the setting can't be changed for the first time.
    private ListItem? _disabledItem;

    public override string Name => name ?? "";
    /// <summary>
    /// Reading this may create the disabled row. Before Init has made the ordinary row it gives
    /// null, since the other one needs its parent.
    /// </summary>
    public override ListItem? Control => IsEnabled || Row == null ? Row : _disabledItem ??= MakeDisabled();
    public override float Space => OwnHeight(Controller?.DefaultItemHeight ?? 0);

    public override void Update(IMenuController controller, SceneObject parent)
    {
        if (Control?.Right?.SceneObject.Get<Switcher>() is not { } switcher)
            return;
        if (!IsEnabled)
            switcher.MouseControl = false;

        // It follows, and tells nobody.
        var value = controller.GetValue<bool>(name);
        // Only a difference is passed on, so an unchanged setting leaves the switch alone.
        if (value != switcher.On)
            switcher.SetOn(value, switcher.SceneObject.ActiveInHierarchy);
    }

    protected override ListItem? MakeRow(IMenuBuilder builder, SceneObject parent) => Create(builder, parent, true);

    /// <summary>
    /// Create has already filled the row, as it must do the same for the disabled one, which never
    /// comes through Init.
    /// </summary>
    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder) { }

    private ListItem? MakeDisabled()
    {
        // Init's builder isn't kept, so the shared one is used. The new row goes below the same
        // parent as the ordinary one.
        var row = Create(MenuBuilder.Instance, Row!.SceneObject.Parent!, false);
        row?.SceneObject.Active = false;
        return row;
    }

    private ListItem? Create(IMenuBuilder builder, SceneObject parent, bool isEnabled)
    {
        var row = builder.CreateWithFullPath<ListItem>($"{MenuBuilder.InterfaceTemplates}/{RowTemplate}{(isEnabled ? "On" : "Off")}", parent, isEnabled);
        if (row == null)
            return null;
        (row.Title, row.Comment, row.Description) = (Localize(text), Localize(comment), Localize(description));
        AddIcon(row, builder, icon);
        if (builder.Create<Switcher>("Switcher", row.CellContainer, isEnabled) is { } switcher)
        {
            // Init sets Controller before it calls MakeRow, so it is there for both rows.
            var controller = Controller!;
            switcher.SetOn(controller.GetValue<bool>(name), false);
            switcher.OnStateChanged += (_, on) =>
            {
                controller.PlayClick();
                controller.SetValue(name, on);
            };
            row.Right = switcher;

            // Whoever presses the words means the switch.
            row.OnButtonClick = _ => switcher.UserSetOn(!switcher.On, true);
            switcher.IsOwnStop = false;
        }

        Restyle(row);
        row.MouseControl = isEnabled;
        return row;
    }
}
