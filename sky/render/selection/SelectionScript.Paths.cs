using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

// The chosen object shows its path.
public sealed partial class SelectionScript
{

    private ITrajectoryManager? _trajectoryManager;
    private ILocationProvider? _place;

    // When its path was shown last, or taken away.
    private bool _hadPlace = true;

    private bool HasPlace => _timeData == null || SelectedObject?.IsPlaceKnown(_timeData) != false;

    private bool IsAnimated => _settings?.TemporarilyDisableEffects.Value != true;

    public void ShowTrajectoryForSelected()
    {
        _hadPlace = HasPlace;
        if (_settings is not { TrajectoryVisible.Value: not TrajectoryVisibility.Off and var way } || SelectedObject is not { } selected || _timeData == null
            || !_hadPlace)
            return;
        if (_trajectoryManager == null || SkyCoreBase.Viewer is not { } viewer
            || SkyCoreBase.Navigator is not { } navigator || SceneObject.FindAny(PathScene.Root) is not { } root)
            return;
        selected.SetTrajectoryObject(way == TrajectoryVisibility.Classic, navigator);

        // Its natural parent is the point that it circles together with Charon.
        if (way == TrajectoryVisibility.Classic && selected is { Type: SkyObjectType.Planet, Id: BodyId.Pluto })
            selected.TrajectoryObject?.TrajectoryParent(_objects?.Sun);
        var name = ServiceInitializer.Instance<ISkyObjectsInfoProvider>().GetAnalyticsTag(selected);
        _trajectoryManager.ShowTrajectory(selected.TrajectoryObject, viewer,
            Resources.Load<Template>(PathScene.Line)!, root, _timeData.Jd, name ?? "", new TrajectorySettings(0.5f),
            Styles.Instance.ColorByKey("lineSelectedColor"), Styles.Instance.ColorByKey("dotSelectedColor"), IsAnimated);
    }

    // Elements may come or end while it is chosen, and the clock goes to the day of a photo only after the choice.
    protected override void OnUpdate()
    {
        if (HasPlace == _hadPlace)
            return;
        if (_hadPlace)
            HidePath(SelectedObject);
        else
            ShowTrajectoryForSelected();
        _hadPlace = HasPlace;
    }

    private void FollowPathSettings()
    {
        _trajectoryManager = ServiceInitializer.Instance<ITrajectoryManager>();
        _place = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        if (_settings != null)
            _settings.TrajectoryVisible.ValueChanged += ShowAnew;
        if (_place != null)
            _place.CurrentLocationChanged += OnLocationChanged;
    }

    private void ForgetPathSettings()
    {
        if (_settings != null)
            _settings.TrajectoryVisible.ValueChanged -= ShowAnew;
        if (_place != null)
            _place.CurrentLocationChanged -= OnLocationChanged;
    }

    private void HidePath(SkyObject? obj) => _trajectoryManager?.HideTrajectory(obj?.TrajectoryObject, SkyCoreBase.Viewer, IsAnimated);

    private void ShowAnew()
    {
        _trajectoryManager?.HideTrajectories(IsAnimated);
        ShowTrajectoryForSelected();
    }

    private void OnLocationChanged(Location location)
    {
        if (_settings?.TrajectoryVisible.Value == TrajectoryVisibility.RelativeToObserver)
            ShowAnew();
    }
}
