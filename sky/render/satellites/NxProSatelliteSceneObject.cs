namespace Ostrel.Sky;

/// <summary>A satellite of this program: chosen also while the group is that it belongs to, and without a tail.</summary>
public sealed class NxProSatelliteSceneObject : SatelliteSceneObject
{
    private IObjects? _objects;
    private int? _satelliteGroupId;

    public override void Create(Satellite satellite, ITimeData timeData, IViewer viewer, IInfoState? infoState)
    {
        base.Create(satellite, timeData, viewer, infoState);
        _objects = ServiceInitializer.Instance<IObjects>();
    }

    public override void UpdateVisibility()
    {
        var isSelected = IsSelected();
        if (Point is NxProSatellitePointSurface point)
            point.IsSelected = isSelected;
        UpdateVisibility(isSelected);
    }

    protected override void UpdateTail(bool isSelected, bool isVisible) { }

    private bool IsSelected()
    {
        if (SkyCoreBase.Viewer?.TrackedObject is not { } tracked)
            return false;
        if (tracked == SkyObject)
            return true;
        if (tracked is not SatelliteGroup)
            return false;
        _satelliteGroupId ??= _objects?.SkyObjects<SatelliteGroup>(SkyObjectType.SatelliteGroup)
            .FirstOrDefault(it => it.SatelliteIds.Contains(SkyObject.Id))?.Id ?? -1;
        return tracked.Id == _satelliteGroupId;
    }
}
