namespace Ostrel.Sky;

// Fades, the two clocks of the reveal, and what the shaders get in each frame.
public partial class StarGraph
{
    private const float SlowestFrame = 0.05f;
    private const float FigureDelay = 0.25f;

    // A picture taken at once shows the whole reveal.
    private const double LongAgo = 10;

    private static readonly PropertyId _baseScaleId = "_BaseScale", _selectedScaleId = "_SelectedScale",
        _minStarId = "_MinStar", _animationTimeId = "_AnimationTime",
        _baseWidthId = "_BaseWidth", _selectedWidthId = "_SelectedWidth", _visibilityTimeId = "_VisibilityTime", _selectionTimeId = "_SelectionTime";

    private float _alpha;
    private float _delay;
    private float _magCoef = 1;
    private double? _visibilityStart;
    private double? _selectionStart;
    private int _soundStep;
    private bool _isForced;

    /// <summary>0 to 1. At 0 its creator may end it.</summary>
    public float Alpha => _alpha;
    public float StarBaseScale { get; set; } = 5;
    public float StarSelectedScale { get; set; } = 20;
    public float StarInfoScale { get; set; } = 24;
    public float LineBaseWidth { get; set; } = 1.5f;
    public float LineSelectedWidth { get; set; } = 3;

    /// <param name="targetVisible">Whether it shall be seen.</param>
    /// <param name="imageVisible">Whether a picture appears with it, on which the lines wait.</param>
    /// <param name="magnitude">The brightness setting.</param>
    /// <param name="force">Without any fade.</param>
    public void UpdateParameters(bool targetVisible, bool imageVisible, float magnitude, bool force)
    {
        MathEx.GoTo(ref _alpha, targetVisible ? 1 : 0, FadeStep(force));
        _delay = imageVisible && !force ? FigureDelay : 0;
        _magCoef = (magnitude * 0.25f) + 1;
        _isForced = force;
    }

    /// <summary>A picture that is taken at once doesn't wait for this figure's next frame: without it the stars of a new one stand elsewhere, and
    /// white.</summary>
    protected void ShowAtOnce()
    {
        OnUpdate();
        OnLateUpdate();
    }

    protected static float FadeStep(bool force) => force ? 1 : Math.Max(Clock.Delta, SlowestFrame);

    protected override void OnUpdate()
    {
        if (Viewer is not { } viewer || Layout is not { } layout || SkyCoreBase.Navigator is not { } navigator)
            return;
        SceneObject.Position = viewer.AstroToScene(navigator.Position(TimeData?.Jd ?? 0));
        SceneObject.Rotation = viewer.AstroToScene(QuaternionD.Identity);

        RunClocks();
        var (shown, selected) = (Elapsed(_visibilityStart), Elapsed(_selectionStart));
        var fade = InfoState?.Fade ?? 1;

        // A figure of bright stars gets larger ones, and all grow with the zoom.
        var size = Size(viewer);
        var brightest = Math.Clamp(layout.MaxMagnitude, -1, 1);
        var factor = (1 - brightest + ((brightest + 1) * 1.25f)) * 0.5f * size * _magCoef;
        if (VerticesRenderer?.Material is { } stars)
        {
            stars.Set(_baseScaleId, factor * StarBaseScale);
            stars.Set(_selectedScaleId, (factor * StarSelectedScale * fade) + (size * StarInfoScale * (1 - fade)));
            stars.Set(_minStarId, fade);
            stars.Set(_animationTimeId, selected);
        }
        if (LinesRenderer?.Material is { } lines)
        {
            // A line begins broad and settles.
            lines.Set(_baseWidthId, LineBaseWidth * (shown > 0 ? (shown + 1.75f) / (shown + 1) : 1) * Utils.PixelScale(1));
            lines.Set(_selectedWidthId, LineSelectedWidth * (selected > 0 ? (selected + 2.25f) / (selected + 1) : 1) * Utils.PixelScale(1));
            lines.Set(_visibilityTimeId, shown);
            lines.Set(_selectionTimeId, selected);
        }
        PlaySteps(layout, selected);
    }

    // After the interface, whose switch to night colours holds for the same frame.
    protected override void OnLateUpdate()
    {
        if (Viewer is { } viewer && Layout != null)
            SetColors(viewer, InfoState?.Fade ?? 1, Size(viewer));
    }

    private static float Size(IViewer viewer) => ((viewer.Scale * 2.5f) + 1) * Utils.PixelScale(1);

    /// <summary>One clock runs while the figure is seen, the other one while it is also chosen.</summary>
    private void RunClocks()
    {
        var isSelected = SkyObject.AreObjectsEqual(SkyCoreBase.SelectedObject, Constellation);
        if (_alpha == 1 && isSelected)
            _selectionStart = Begin(_selectionStart);
        else if (_alpha == 0 || !isSelected)
            _selectionStart = null;
        if (_alpha == 1)
            _visibilityStart = Begin(_visibilityStart);
        else if (_alpha == 0)
            _visibilityStart = null;
    }

    private double Begin(double? known) => _isForced ? Clock.Real - LongAgo : known ?? Clock.Real;

    private float Elapsed(double? start) => start == null ? 0 : (float)(Clock.Real - start.Value - _delay);

    private void PlaySteps(StarGraphLayout layout, float selected)
    {
        if (selected <= 0 || layout.StepTime <= 0)
        {
            if (_selectionStart == null)
                _soundStep = 0;
            return;
        }
        var step = Math.Min((int)(selected / layout.StepTime), layout.Depth + 1);
        if (_soundStep < step && !_isForced)
            ServiceInitializer.Instance<IAudio>()?.PlayOneOfCategory("Stars");
        _soundStep = step;
    }
}
