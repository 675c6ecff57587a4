using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Tonight's list asks for a part of the sky: everything but the picker leaves until one is taken.
public sealed partial class InterfaceScript
{
    private const string PickerTemplate = "Templates/Tonight/VisibleTonightDirection";

    private VisibleTonightDirection? _visibleTonightDirection;
    private SkyObject? _lastSelectedObject;
    private bool _isDirectionBeingSelected;
    private ICaptureScreenshotManager? _capturing;

    /// <summary>
    /// A machine with motion sensors is held towards the side that is meant, its camera's picture behind the sky.
    /// Otherwise the picker stands over the ordinary sky, opened wide, which goes on taking drags.
    /// </summary>
    public void EnableDirectionSelection()
    {
        if (_isDirectionBeingSelected)
            return;
        if (_visibleTonightDirection == null && Resources.Load<Template>(PickerTemplate) is { } template)
        {
            _visibleTonightDirection = template.Create(SceneObject.Find(InterfaceRoot.Overlay)).Get<VisibleTonightDirection>();
            _visibleTonightDirection?.DirectionSelected += OnDirectionSelected;
            RefreshColors();
        }

        if (_visibleTonightDirection is not { } picker)
            return;
        _isDirectionBeingSelected = true;
        MainScreenControls.Alpha = 0;
        picker.SetActive(true);

        // Through the eyepiece in which the sky just stood, a side of it is a strip.
        (SkyCoreBase.Viewer as SkyViewer)?.BeginSurvey();
        _lastSelectedObject = _selection?.SelectedObject;
        _selection?.SelectedObject = null;
        if (_orvidSwitcher is { EnoughSensors: true } sensors && !Platform.Sensors.IsController)
        {
            _orvidARMode = RealityPlane.HasCamera;
            sensors.SetOnWithChecks(true);
            MouseControl = !sensors.On;
        }

        ServiceInitializer.Instance<ISkySettings>()?.ToolsHidden = true;
        _capturing = ServiceInitializer.Instance<ICaptureScreenshotManager>();
        _capturing?.PrepareSkyCapturing += PreparingScreenshotForDirectionSelection;
    }

    public void DisableDirectionSelection()
    {
        if (!_isDirectionBeingSelected)
            return;
        _isDirectionBeingSelected = false;
        MainScreenControls.Alpha = 1;
        _visibleTonightDirection?.SetActive(false);
        _selection?.SelectedObject = _lastSelectedObject;
        _lastSelectedObject = null;
        EndSensorView();
        (SkyCoreBase.Viewer as SkyViewer)?.EndSurvey();
        MouseControl = true;
        ServiceInitializer.Instance<ISkySettings>()?.ToolsHidden = false;
        _capturing?.PrepareSkyCapturing -= PreparingScreenshotForDirectionSelection;
        _capturing = null;
    }

    /// <summary>The picture of the sky that the screens pass over shows the chosen side, not somebody's path.</summary>
    private void PreparingScreenshotForDirectionSelection(bool afterCapture)
    {
        if (SkyCoreBase.Viewer is not { } viewer || ServiceInitializer.Instance<ITrajectoryManager>() is not { } paths)
            return;
        foreach (var source in paths.GetTrajectoryObjects(viewer))
            paths.GetTrajectory(source, viewer)?.Line?.Active = afterCapture;
    }

    private void OnDirectionSelected(DirectionSelectionStatus status, Vector2 direction, Vector2 tolerance) =>
        _navigation?.Open(new VisibleTonightViewState(NavigationSource.Button, status, direction, tolerance, restoreTime: true),
            completion: DisableDirectionSelection);
}
