namespace Ostrel.NoctovaPro;

/// <summary>The head of tonight's list: the date with its arrows, and below it a line that sums up the question, or the whole sheet.</summary>
public sealed class SettingsControl : Control
{
    private readonly AnimatedFloat _switchAnimation = new();
    private VisibleTonightController? _controller;
    private bool _needLayout;
    private bool _initDelegates;
    private float _lastWidth;
    private float _progress;
    private float _scrolled;
    private bool _targetAnimationViewIsFull;
    private bool _isSwitching;

    // From the template.
    public float AnimationTime { get; set; } = 0.3f;
    public VisibleTonightSettings Settings { get; set; } = null!;
    public DateBarParams DateBarParams { get; set; } = null!;
    public DateBar DateBar { get; set; } = null!;

    /// <summary>The panel's name, in the same line as the date.</summary>
    public SpriteText Title { get; set; } = null!;

    /// <summary>Cuts line and sheet while one gives way to the other.</summary>
    public ClippingPanel AnimationClipping { get; set; } = null!;

    /// <summary>Follows a tap and a drag.</summary>
    public ButtonMove ChangeViewButton { get; set; } = null!;

    /// <summary>Shown on the handle of the open sheet.</summary>
    public Control? CloseIcon { get; set; }

    /// <summary>The part of the way on which the line fades, and that on which the sheet does.</summary>
    public (float Min, float Max) BarAlphaHideAnimation { get; set; } = (0.7f, 1);
    public (float Min, float Max) SettingsAlphaShowAnimation { get; set; } = (0.6f, 1);

    /// <summary>The sheet is open, or on its way.</summary>
    public bool IsFull => _targetAnimationViewIsFull;

    /// <summary>Points of the open sheet that have passed under the title, for what stands below it in a low window.</summary>
    public float Scrolled
    {
        get => _scrolled;
        set
        {
            if (_scrolled == value)
                return;
            _scrolled = value;
            Apply(_progress);
        }
    }

    /// <summary>Comes with each state.</summary>
    public void Init(VisibleTonightController controller)
    {
        _controller = controller;
        var state = controller.State!;
        (Settings.Params, Settings.Displayed, _targetAnimationViewIsFull) = (state.VisibleTonightParams, state.DisplayedObjects, state.IsSheetOpen);
        DateBarParams.SetText(state.VisibleTonightParams!);
        DateBarParams.UpdateDisplayedObjects(state.DisplayedObjects);
        var (min, max) = controller.JdRange;
        DateBar.Init(min, max, controller.StartOfDay);
        UpdateDateBar();
        Connect();
        _needLayout = true;
    }

    public void Animate(bool toFullView, bool immediately, bool force)
    {
        if (!force && (_isSwitching || toFullView == _targetAnimationViewIsFull))
            return;
        _targetAnimationViewIsFull = toFullView;
        _controller?.State?.IsSheetOpen = toFullView;
        var end = toFullView ? 1f : 0f;
        _isSwitching = !immediately;
        if (immediately)
            Apply(end);
        else
            _switchAnimation.StartAnimation(end, 1 - end, Curve.NonLinear, AnimationTime);
        UpdateDateBar();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(true).X;
        var isSameWidth = _lastWidth == 0 || Math.Abs(width - _lastWidth) <= 1e-5;

        // Dates have another width in each language, and give way to the name.
        var beside = DateBar.BorderMax.X + (DateBar.ResetDate?.DesignSize.X ?? 0);
        if (_needLayout || !isSameWidth)
            DateBar.Fit(width - beside - Title.BorderMin.X - Title.GetTextWidthForCharacterSize(Title.Text, Title.BaseCharacterSize));
        Title.BorderMax = Title.BorderMax with { X = beside + DateBar.DesignSize.X };
        if (!_needLayout && isSameWidth)
            return;

        // Another width may leave no room for the list beside the sheet.
        (_needLayout, _lastWidth) = (false, width);
        Animate(_targetAnimationViewIsFull && isSameWidth, immediately: true, force: true);
    }

    protected override void OnUpdate()
    {
        if (!_isSwitching)
            return;
        Apply(_switchAnimation.Update(Clock.Delta));
        _isSwitching = _switchAnimation.Processing;
    }

    private static float Remap(float progress, (float Min, float Max) range) =>
        (Math.Clamp(progress, range.Min, range.Max) - range.Min) / (range.Max - range.Min);

    private void Apply(float progress)
    {
        _progress = progress;
        if (progress == 0)
            _scrolled = 0;
        DateBarParams.Alpha = Remap(1 - progress, BarAlphaHideAnimation);
        DateBarParams.SetActive(DateBarParams.Alpha != 0);
        Settings.Alpha = Remap(progress, SettingsAlphaShowAnimation);
        Settings.SetActive(progress > 0);
        CloseIcon?.Alpha = Settings.Alpha;
        Settings.BorderMax = Settings.BorderMax with { Y = -_scrolled * progress };
        var height = float.Lerp(DateBarParams.DesignSize.Y, Settings.GetHeight(this) - _scrolled, progress);
        AnimationClipping.DesignSize = AnimationClipping.DesignSize with { Y = height };
        DesignSize = DesignSize with { Y = height + AnimationClipping.BorderMax.Y };
    }

    /// <summary>Shows the night of the list.</summary>
    public void UpdateDateBar()
    {
        if (_controller is not { } its)
            return;
        var (min, max) = its.JdRange;
        DateBar.UpdateDate(its.StartOfDay, its.Tonight, min, max, false, _targetAnimationViewIsFull);
        (DateBarParams.Night, DateBarParams.IsShortened) = (its.StartOfDay, its.IsShortened);
    }

    private void Connect()
    {
        if (_initDelegates)
            return;
        _initDelegates = true;
        AnimationClipping.SceneObject.SetLayer(Layer.Named(AnimationClipping.LayerName));
        DateBar.PrevNextClick += index => Change(it => it.ChangeDay(-index));
        DateBar.ResetClick += () => Change(static it => it.ResetDate());
        DateBar.DateClick += (jd, now) => Change(it =>
        {
            if (now)
                it.ResetDate();
            else
                it.SetDate(jd);
        });
        DateBar.OpeGrid += Toggle;
        ChangeViewButton.OnButtonClick += _ => Toggle();
        ChangeViewButton.Moved += (_, _, way) =>
        {
            if (way.Y != 0)
                Animate(toFullView: way.Y < 0, immediately: false, force: false);
        };
        Settings.DirectionWanted += () => _controller!.PickDirection();
        Settings.LocationPicked += completion => _controller!.PickLocation(completion);
        Settings.ParamsChanged += asked =>
        {
            DateBarParams.SetText(asked);
            _controller!.UpdateParams(asked);
        };
        Settings.DisplayedObjectsChanged += objects =>
        {
            _controller!.UpdateDisplayedObjects(objects);
            DateBarParams.UpdateDisplayedObjects(objects);
        };
    }

    private void Toggle() => Animate(!_targetAnimationViewIsFull, immediately: false, force: false);

    private void Change(Action<VisibleTonightController> change)
    {
        change(_controller!);
        UpdateDateBar();
    }
}
