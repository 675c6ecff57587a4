using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

// Objects that change while the program runs get new renderers.
public sealed partial class SolarScript
{
    public static bool CheckType(SkyObjectType type) => type is SkyObjectType.Planet or SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet;
    public static bool CheckType(SkyObject? skyObject) => skyObject != null && CheckType(skyObject.Type);

    public void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? skyObjects)
    {
        if (!CheckType(type) || skyObjects == null)
            return;

        // The same small body on another way looks as before, but what is told of a selected one has changed.
        var drawn = SceneObjects.Select(static renderer => renderer.SolarObject).Where(static one => one is SmallSolarObject).ToHashSet();
        RefreshSolarObjects(type, skyObjects.OfType<SolarObject>().Where(one => !drawn.Contains(one)));
        if (ServiceInitializer.Instance<ISelector>()?.Selection is { SelectedObject: SolarObject selected } selection
            && drawn.Contains(selected) && skyObjects.Contains(selected))
            selection.SelectedObject = selected;
    }

    /// <summary>Replaces the renderers of these objects. A selected one stays selected, as its new record.</summary>
    public void RefreshSolarObjects(SkyObjectType type, IEnumerable<SolarObject>? solarObjects)
    {
        if (!CheckType(type) || solarObjects == null)
            return;
        var changed = new Dictionary<int, SolarObject>();
        foreach (var one in solarObjects)
            if (one.Type == type)
                changed[one.Id] = one;
        if (changed.Count == 0)
            return;

        SceneObjects.RemoveAll(renderer =>
        {
            if (renderer.SolarObject.Type != type || !changed.ContainsKey(renderer.SolarObject.Id))
                return false;
            renderer.SceneObject.Destroy();
            return true;
        });
        if (changed.Count > 1)
            _skyCore?.UpdateObjectsPositions();
        foreach (var one in changed.Values)
            Add(one);

        // Without letting go of it: each hour its curve would end, and the clock run on.
        if (ServiceInitializer.Instance<ISelector>()?.Selection is { SelectedObject: { } before } selection
            && before.Type == type && changed.TryGetValue(before.Id, out var renewed))
            selection.SelectedObject = renewed;
    }

    public void RefreshAllSmallSolarObjects()
    {
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet])
            RefreshSolarObjects(type, _objects?.SkyObjects<SolarObject>(type));
    }

    /// <summary>Shows the layers that belong to a mode of the info screen; null goes back to the usual ones.</summary>
    public void InfoModeChanged(string? infoMode)
    {
        if (_infoState is not { SkyObject: SolarObject shown, Fade: <= 0, IsAnimating: false } || GetSolarSceneObject(shown.Id)?.BodyObject is not { } body)
            return;
        body.SurfaceMode = infoMode == null ? "" : $"{infoMode}Mode";
    }
}
