/*
 * Ties the first TabControl in the row to a string setting. A chosen tab is stored under its scene
 * object's name, and Update selects by that same name.
 */
namespace Ostrel;

/// <summary>A choice between tabs; the setting is the name of the chosen one.</summary>
public sealed class TabControlMenuItem(string? name, string? templateName) : MenuItem(templateName ?? "ListItem" + name)
{
    private TabControl? _tabControl;

    public override string Name => name ?? "";

    public override float Space
    {
        get
        {
            // The height is worked out anew with no least value before DesignSize is read below.
            Row?.UpdateHeight(0);
            return IsVisible ? Row?.DesignSize.Y ?? 0 : 0;
        }
    }

    public override void Update(IMenuController controller, SceneObject parent)
    {
        // Null leaves the present tab selected.
        if (controller.GetValue<string>(name) is { } selected)
            _tabControl?.SelectElement(selected, true);
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        _tabControl = Utils.GetComponentsRecursively<TabControl>(row.SceneObject).FirstOrDefault();
        _tabControl?.OnElementSelected += (_, tab) =>
        {
            controller.PlayClick();
            controller.SetValue(name, tab.SceneObject.Name);
        };
    }
}
