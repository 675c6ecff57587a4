/*
 * Makes a control from a template by path, through one shared instance that holds no state. Create
 * turns a short path into a full one and leaves the rest to CreateWithFullPath.
 */
namespace Ostrel;

/// <inheritdoc cref="IMenuBuilder"/>
public sealed class MenuBuilder : IMenuBuilder
{
    public const string InterfaceTemplates = "Templates/Interface";

    private MenuBuilder() { }

    public static MenuBuilder Instance { get; } = new();

    /// <summary>
    /// With isEnabled false, "Switcher" becomes "Templates/Interface/SwitcherDisabled".
    /// </summary>
    public T? Create<T>(string path, Control? parent, bool isEnabled) where T : Control =>
        CreateWithFullPath<T>($"{InterfaceTemplates}/{path}{(isEnabled ? "" : "Disabled")}", parent?.SceneObject, isEnabled);

    /// <summary>None, reported, when there is no such template.</summary>
    public T? CreateWithFullPath<T>(string fullpath, SceneObject? parent, bool isEnabled) where T : Control
    {
        if (Resources.Load<Template>(fullpath) is not { } template)
        {
            Log.Error($"There is no template {fullpath}");
            return null;
        }

        var found = new List<T>();
        template.Create(parent).All(found);
        if (found is not [var control, ..])
            return null;
        // Input is only ever taken away here: a template without mouse control stays without it
        // even when enabled.
        if (control.MouseControl)
            control.MouseControl = isEnabled;
        return control;
    }
}
