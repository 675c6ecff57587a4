/*
 * Moves the main bar between its three states by two values from 0 to 1: how far the round button
 * has grown, and how far the bar has turned to sharing. AnimateChangeToState reads both from the
 * scales on screen, lays a spline from each to its goal and starts the clock. OnUpdate then feeds
 * the progress to Apply, which sets sizes, borders, alphas and the cutout. These are worked out
 * from the layout that Measure took once, so repeated changes don't add up.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Carries the main bar from one state to the next. A change on the way begins with what is seen then.</summary>
public class MainButtonsBarAnimator : Component
{
    private readonly AnimatedFloat _animated = new();
    /// <summary>
    /// Buttons whose MouseControl was taken for the length of a change, and that Finish gives it
    /// back to.
    /// </summary>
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
    public float AnimationDuration { get; set; } = 0.3f;

    /// <summary>Points by which the round button's neighbours move aside.</summary>
    public float DefaultButtonsShiftForCenterButton { get; set; } = 24;

    public MainButtonsBar MainButtonsBar { get; set; } = null!;
    public MainButtonsBarBackground Background { get; set; } = null!;

    /// <summary>Holds what can be done with a curve.</summary>
    public Control ShareContainer { get; set; } = null!;

    /// <summary>Holds both faces of the round button.</summary>
    public Control CenterButtonContainer { get; set; } = null!;

    /// <summary>
    /// A BorderMax of -12 gives 12; a button that stays inside the bar gives 0.
    /// </summary>
    public float MaxExtraTopHeight => Math.Max(0, -CenterButtonContainer.BorderMax.Y);

    private Button Photo => MainButtonsBar.PhotoButton;
    private Button CloseShare => MainButtonsBar.CloseShareButton;

    /// <summary>0 for the face that draws a curve, 1 for the one that takes it away.</summary>
    private float PhotoToCloseShare =>
        Photo.SceneObject.LocalScale.X > 0 ? (1 - Photo.SceneObject.LocalScale.X) / 2 : (CloseShare.SceneObject.LocalScale.X + 1) / 2;

    public void AnimateChangeToState(MainButtonsBarState state)
    {
        _animated.StopAnimation();
        // PhotoToCloseShare undoes the scaling of ShowShareButtons: a share of 0.3 scales the
        // first face to 0.4, and (1 - 0.4) / 2 is 0.3 again.
        var (center, share) = (CenterButtonContainer.SceneObject.LocalScale.X, PhotoToCloseShare);
        // Without a spline Apply leaves the round button alone, here because it is already full
        // grown.
        _centerButtonAppearProgressSpline = state == MainButtonsBarState.Share && center >= 1 ? null : Way(center, state == MainButtonsBarState.Normal ? 0 : 1);
        _photoToCloseShareProgressSpline = Way(share, state == MainButtonsBarState.Share ? 1 : 0);
        if (!IsRunning)
        {
            Apply(1);
            return;
        }

        // Those that can't work anyway stay as they are.
        foreach (var button in (ReadOnlySpan<Button>)[MainButtonsBar.SearchButton, MainButtonsBar.CalendarButton, MainButtonsBar.VisibleTonightButton,
            MainButtonsBar.MenuButton, MainButtonsBar.RefreshButton, MainButtonsBar.ShareButton])
        {
            // Also passes over those that an overtaken change has left in the list, so none is
            // added twice. The round button's faces aren't among the six and keep their
            // MouseControl during the change.
            if (!button.MouseControl)
                continue;
            button.MouseControl = false;
            _switchedOff.Add(button);
        }

        _animated.OnFinish = Finish;
        _animated.StartAnimation(1, 0, Curve.Linear, AnimationDuration);
    }

    protected override void OnCreate()
    {
        Measure();
        // Shows the Normal state. The bar's setter ignores a value equal to the current one, so a
        // first Normal would never get here through it.
        Apply(0, Way(0, 0), Way(0, 0));
    }

    protected override void OnUpdate()
    {
        if (_animated.Processing)
            Apply(_animated.Update(Clock.Delta));
    }

    protected override void OnDisable()
    {
        // Updates end here, so a change on its way jumps to its end instead of staying half done.
        if (!_animated.Processing)
            return;
        _animated.StopAnimation();
        Apply(1);
    }

    /// <summary>
    /// Level at both ends, which softens the linear clock: from 0 to 1, a quarter of the time gives
    /// about 0.16 and half of it 0.5.
    /// </summary>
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
        // A second measuring could take shifted borders for the resting ones.
        if (_isMeasured)
            return;
        _isMeasured = true;
        _defaultMainButtonsBarWidth = MainButtonsBar.DesignSize.X;
        _defaultVisibleTonightBorderMinX = MainButtonsBar.VisibleTonightButton.BorderMin.X;
        _defaultCalendarBorderMinX = MainButtonsBar.CalendarButton.BorderMin.X;
        (_defaultMenuBorderMinX, _defaultButtonWidth) = (MainButtonsBar.MenuButton.BorderMin.X, MainButtonsBar.MenuButton.DesignSize.X);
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
        var button = CenterButtonContainer.SceneObject;
        button.LocalScale = new(size, size, button.LocalScale.Z);
        CenterButtonContainer.SetActive(size > 0);
        Background.ShareCutoutProgress = size;
        var (tonight, calendar, search, menu) =
            (MainButtonsBar.VisibleTonightButton, MainButtonsBar.CalendarButton, MainButtonsBar.SearchButton, MainButtonsBar.MenuButton);
        // At full size tonight goes from 96 to 72 and the calendar from 188 to 212. As tonight is
        // 92 wide, 48 are free between them, just the disc's width.
        var shift = size * DefaultButtonsShiftForCenterButton;
        tonight.BorderMin = tonight.BorderMin with { X = _defaultVisibleTonightBorderMinX - shift };
        calendar.BorderMin = calendar.BorderMin with { X = _defaultCalendarBorderMinX + shift };

        // The outer ones become narrower, so that none lies over another.
        menu.BorderMin = menu.BorderMin with { X = _defaultMenuBorderMinX + shift };
        // The width falls from 92 to 68, so search ends at 72, where tonight now begins, and the
        // menu still ends at 372.
        search.DesignSize = search.DesignSize with { X = _defaultButtonWidth - shift };
        menu.DesignSize = menu.DesignSize with { X = _defaultButtonWidth - shift };
    }

    private void ShowShareButtons(float share)
    {
        // The round button turns over.
        Turn(Photo, share < 0.5f ? 1 - (2 * share) : 0, share < 0.5f);
        // At 0.5 both faces have no width, so the swap can't be seen.
        Turn(CloseShare, share < 0.5f ? 0 : (2 * share) - 1, share >= 0.5f);
        ShareContainer.Alpha = share;
        ShareContainer.SetActive(share > 0);
        foreach (var button in (ReadOnlySpan<Button>)[MainButtonsBar.MenuButton,
            MainButtonsBar.VisibleTonightButton, MainButtonsBar.CalendarButton, MainButtonsBar.SearchButton])
            button.Alpha = 1 - share;
        var width = _defaultMainButtonsBarWidth + (Math.Clamp(share, 0, 1) * (ShareContainer.DesignSize.X - _defaultMainButtonsBarWidth));
        // The bar is centred, so half its width is rounded and then doubled: both edges stay
        // equally far from the middle. Halfway it is 312 wide, between 376 and 248, before
        // rounding.
        MainButtonsBar.DesignSize = MainButtonsBar.DesignSize with { X = 2 * MainButtonsBar.WholePixel(width / 2) };
    }

    private static void Turn(Button face, float width, bool isShown)
    {
        face.SceneObject.LocalScale = face.SceneObject.LocalScale with { X = width };
        face.SetActive(isShown);
    }
}
