namespace Ostrel.Sky;

/// <summary>Draws one satellite, as a point or near by as a model. It fades where its elements end and where the clock runs too fast for the eye.</summary>
public partial class SatelliteSceneObject : SkySceneObject
{
    /// <summary>The next update begins with what is seen already.</summary>
    private const float Restart = -1;

    private Satellite _satellite = null!;
    private ITimeData _timeData = null!;
    private IViewer _viewer = null!;
    private IInfoState? _infoState;
    private Color _pointColor = new(1, 1, 1), _tailColor = new(1, 1, 1);
    private Color _spriteColor = new(0, 0, 0, -1);
    private float _alpha;

    public override SkyObject SkyObject => _satellite;

    // Set in the scene; only some satellites have a model.
    public SatellitePointSurface Point { get; set; } = null!;
    public SatelliteModelSurface? Model { get; set; }

    public virtual void Create(Satellite satellite, ITimeData timeData, IViewer viewer, IInfoState? infoState)
    {
        (_satellite, _timeData, _viewer, _infoState) = (satellite, timeData, viewer, infoState);

        // Its period limits how fast the clock may run.
        satellite.TrajectoryObject ??= satellite.CreateUsualTrajectoryObject();
        SceneObject.Name = satellite.Id.ToString(System.Globalization.CultureInfo.InvariantCulture);
        Point.Init(satellite, timeData, viewer);
        Model?.Init(satellite, timeData, viewer);
        if (Model != null)
            Model.SceneObject.Active = false;
    }

    /// <summary>Goes on with new elements.</summary>
    public void Replace(Satellite satellite) => Create(satellite, _timeData, _viewer, _infoState);

    public void UpdateColors(Color pointColor, Color tailColor, Color modelColor)
    {
        (_pointColor, _tailColor) = (pointColor, tailColor);
        Model?.UpdateColor(modelColor);
    }

    public virtual void UpdateVisibility() => UpdateVisibility(_viewer.TrackedObject == _satellite);

    protected void UpdateVisibility(bool isSelected)
    {
        if (SkyCoreBase.Navigator is not { } navigator)
            return;
        var isInTime = _satellite.IsValidTime(_timeData, _viewer);

        // Once: the questions about its place that follow answer from here.
        if (isInTime)
            _satellite.UpdatePositions(_timeData.Jd, navigator, _viewer);
        var isVisible = isInTime && _viewer.IsVisible(_satellite, _timeData.Jd);
        UpdateAlpha(isSelected, isVisible || (isInTime && _tailWasVisible > 0));
        var isActive = _alpha > 0 || (isSelected && isInTime);
        if (SceneObject.Active != isActive)
            SceneObject.Active = isActive;
        if (!isActive)
            return;
        SceneObject.LocalPosition = _viewer.AstroToScene(_satellite.GetPosition(_timeData.Jd, navigator), true);
        UpdateSurface(isVisible);
        UpdateTail(isSelected, isVisible);
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            _alpha = Restart;
    }

    private void UpdateAlpha(bool isSelected, bool isActive)
    {
        var fade = _infoState?.FadeOf(_satellite) ?? 1;
        if (_alpha < 0)
            _alpha = isActive ? fade : 0;
        if (!isActive)
            MathEx.GoTo(ref _alpha, 0, Speed(Clock.Delta / 0.1f));
        else if (isSelected)
            _alpha = fade;
        else
            MathEx.GoTo(ref _alpha, fade, Speed(2 * Clock.Delta));

        var color = _pointColor with { A = isSelected ? 1 : fade * _alpha * _alpha * _alpha };
        if (color == _spriteColor)
            return;
        _spriteColor = color;
        Point.UpdateColor(color);

        float Speed(float speed) => _infoState?.AnimationSpeed(speed) ?? speed;
    }

    private void UpdateSurface(bool isVisible)
    {
        var size = Model?.PixelSize ?? 0;
        var isModel = Model != null && size >= 2 * SatellitePointSurface.PointSize;
        if (isModel && isVisible && !Model!.IsReady)
            Model.Load();
        if (!isModel && Model != null)
            Preload(Model);
        isModel &= Model?.IsReady == true;
        if (Point.SceneObject.Active == isModel)
            Point.SceneObject.Active = !isModel;
        if (Model != null && Model.SceneObject.Active != isModel)
        {
            Model.SceneObject.Active = isModel;
            if (!isModel && !SkyCoreBase.IsBusy(_satellite, _infoState))
                Model.Unload();
        }
        _satellite.PixelSize = isModel ? size : SatellitePointSurface.PointSize;
        SatelliteSurface surface = isModel ? Model! : Point;
        surface.IsVisible = isVisible;
        surface.UpdateTransformation();
    }

    /// <summary>Whoever selects a point soon zooms in.</summary>
    private void Preload(SatelliteModelSurface model)
    {
        if (VisualState.SupportPreloadSelectedObject?.Invoke() != true)
            return;
        var isBusy = SkyCoreBase.IsBusy(_satellite, _infoState);
        if (isBusy && !model.IsReady)
            model.Load();
        else if (!isBusy && model.IsReady)
            model.Unload();
    }
}
