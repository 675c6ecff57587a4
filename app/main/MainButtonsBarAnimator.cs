namespace Ostrel.NoctovaPro;

/// <summary>Carries the main bar from one state to the next. A change on the way begins with what is seen then.</summary>
public class MainButtonsBarAnimator : Component
{
    private readonly AnimatedFloat _animated = new();
    private readonly List<Button> _switchedOff = [];
    private SimpleCubicHermiteSpline? _centerButtonAppearProgressSpline;
    private SimpleCubicHermiteSpline? _photoToCloseShareProgressSpline;
    private float _defaultMainButtonsBarWidth;
    private float _defaultVisibleTonightBorderMinX;
    private float _defaultCalendarBorderMinX;
    private float _defaultMenuBorderMinX;
    private float _defaultButtonWidth;
    private bool _isMeasured;

    /// <summary>Seconds.</summary>
    public float animationDuration { get; set; } = 0.3f;

    /// <summary>Points by which the round button's neighbours move aside.</summary>
    public float defaultButtonsShiftForCenterButton { get; set; } = 24;

    public MainButtonsBar mainButtonsBar { get; set; } = null!;
    public MainButtonsBarBackground background { get; set; } = null!;

    /// <summary>Holds what can be done with a curve.</summary>
    public Control shareContainer { get; set; } = null!;

    /// <summary>Holds both faces of the round button.</summary>
    public Control centerButtonContainer { get; set; } = null!;

    public float MaxExtraTopHeight => Math.Max(0, -centerButtonContainer.BorderMax.Y);

    private Button Photo => mainButtonsBar.photoButton;
    private Button CloseShare => mainButtonsBar.closeShareButton;

    /// <summary>0 for the face that draws a curve, 1 for the one that takes it away.</summary>
    private float PhotoToCloseShare =>
        Photo.SceneObject.LocalScale.X > 0 ? (1 - Photo.SceneObject.LocalScale.X) / 2 : (CloseShare.SceneObject.LocalScale.X + 1) / 2;

    public void AnimateChangeToState(MainButtonsBarState state)
    {
        _animated.StopAnimation();
        var (center, share) = (centerButtonContainer.SceneObject.LocalScale.X, PhotoToCloseShare);
        _centerButtonAppearProgressSpline = state == MainButtonsBarState.Share && center >= 1 ? null : Way(center, state == MainButtonsBarState.Normal ? 0 : 1);
        _photoToCloseShareProgressSpline = Way(share, state == MainButtonsBarState.Share ? 1 : 0);
        if (!IsRunning)
        {
            Apply(1);
            return;
        }

        // Those that can't work anyway stay as they are.
        foreach (var button in (ReadOnlySpan<Button>)[mainButtonsBar.searchButton, mainButtonsBar.calendarButton, mainButtonsBar.visibleTonightButton,
            mainButtonsBar.menuButton, mainButtonsBar.refreshButton, mainButtonsBar.shareButton])
        {
            if (!button.MouseControl)
                continue;
            button.MouseControl = false;
            _switchedOff.Add(button);
        }

        _animated.OnFinish = Finish;
        _animated.StartAnimation(1, 0, Curve.Linear, animationDuration);
    }

    protected override void OnCreate()
    {
        Measure();
        Apply(0, Way(0, 0), Way(0, 0));
    }

    protected override void OnUpdate()
    {
        if (_animated.Processing)
            Apply(_animated.Update(Clock.Delta));
    }

    protected override void OnDisable()
    {
        if (!_animated.Processing)
            return;
        _animated.StopAnimation();
        Apply(1);
    }

    private static SimpleCubicHermiteSpline Way(float from, float to) => new((0, from, 0), (1, to, 0));

    private void Finish()
    {
        _animated.OnFinish = null;
        foreach (var button in _switchedOff)
            button.MouseControl = true;
        _switchedOff.Clear();
    }

    private void Measure()
    {
        if (_isMeasured)
            return;
        _isMeasured = true;
        _defaultMainButtonsBarWidth = mainButtonsBar.DesignSize.X;
        _defaultVisibleTonightBorderMinX = mainButtonsBar.visibleTonightButton.BorderMin.X;
        _defaultCalendarBorderMinX = mainButtonsBar.calendarButton.BorderMin.X;
        (_defaultMenuBorderMinX, _defaultButtonWidth) = (mainButtonsBar.menuButton.BorderMin.X, mainButtonsBar.menuButton.DesignSize.X);
    }

    private void Apply(float progress) => Apply(progress, _centerButtonAppearProgressSpline, _photoToCloseShareProgressSpline);

    private void Apply(float progress, SimpleCubicHermiteSpline? center, SimpleCubicHermiteSpline? share)
    {
        Measure();
        if (center != null)
            ShowCenterButton(center.Calc(progress));
        if (share != null)
            ShowShareButtons(share.Calc(progress));
    }

    private void ShowCenterButton(float size)
    {
        var button = centerButtonContainer.SceneObject;
        button.LocalScale = new(size, size, button.LocalScale.Z);
        centerButtonContainer.SetActive(size > 0);
        background.ShareCutoutProgress = size;
        var (tonight, calendar, search, menu) =
            (mainButtonsBar.visibleTonightButton, mainButtonsBar.calendarButton, mainButtonsBar.searchButton, mainButtonsBar.menuButton);
        var shift = size * defaultButtonsShiftForCenterButton;
        tonight.BorderMin = tonight.BorderMin with { X = _defaultVisibleTonightBorderMinX - shift };
        calendar.BorderMin = calendar.BorderMin with { X = _defaultCalendarBorderMinX + shift };

        // The outer ones become narrower, so that none lies over another.
        menu.BorderMin = menu.BorderMin with { X = _defaultMenuBorderMinX + shift };
        search.DesignSize = search.DesignSize with { X = _defaultButtonWidth - shift };
        menu.DesignSize = menu.DesignSize with { X = _defaultButtonWidth - shift };
    }

    private void ShowShareButtons(float share)
    {
        // The round button turns over.
        Turn(Photo, share < 0.5f ? 1 - (2 * share) : 0, share < 0.5f);
        Turn(CloseShare, share < 0.5f ? 0 : (2 * share) - 1, share >= 0.5f);
        shareContainer.alpha = share;
        shareContainer.SetActive(share > 0);
        foreach (var button in (ReadOnlySpan<Button>)[mainButtonsBar.menuButton,
            mainButtonsBar.visibleTonightButton, mainButtonsBar.calendarButton, mainButtonsBar.searchButton])
            button.alpha = 1 - share;
        var width = _defaultMainButtonsBarWidth + (Math.Clamp(share, 0, 1) * (shareContainer.DesignSize.X - _defaultMainButtonsBarWidth));
        mainButtonsBar.DesignSize = mainButtonsBar.DesignSize with { X = 2 * mainButtonsBar.WholePixel(width / 2) };
    }

    private static void Turn(Button face, float width, bool isShown)
    {
        face.SceneObject.LocalScale = face.SceneObject.LocalScale with { X = width };
        face.SetActive(isShown);
    }
}
