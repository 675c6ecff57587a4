namespace Ostrel;

/// <summary>A choice of one among a few, all of them shown. The setting is the number of the chosen one.</summary>
/// <remarks>It has no title of its own.</remarks>
public sealed class NestedListMenuItem(string? name, string?[] items, string? description, string? templateName) : MenuItem(templateName ?? "ListItemNested")
{
    private NestedList? _list;

    public override string Name => name ?? "";
    public override float Space => OwnHeight((Controller?.DefaultItemHeight ?? 0) * items.Length);

    public override void Update(IMenuController controller, SceneObject parent) => _list?.Variant = controller.GetValue<int>(name);

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        _list = row.GetChildRecursively<NestedList>("List");
        _list?.Init(items, controller);
        _list?.NestedListItemSelected = index => controller.SetValue(name, index);
        row.Description = Localize(description);
    }
}
