namespace Ostrel.NoctovaPro;

/// <summary>The bar with the ways to the other screens. While a curve can be drawn a round button grows out of its middle.</summary>
/// <remarks>It only tells what was tapped, and shows the state that it is given.</remarks>
public class MainButtonsBar : Control
{
    /// <summary>Points above the screen's lower edge, or above the quick settings.</summary>
    public const float DefaultBorderMinY = 16;

    private const float DisabledAlpha = 0.5f;

    private MainButtonsBarState _state;

    public delegate void ButtonClickedEventHandler();

    public event ButtonClickedEventHandler? SearchClicked;
    public event ButtonClickedEventHandler? CalendarClicked;
    public event ButtonClickedEventHandler? VisibleTonightClicked;
    public event ButtonClickedEventHandler? MenuClicked;
    public event ButtonClickedEventHandler? PhotoClicked;
    public event ButtonClickedEventHandler? CloseShareClicked;
    public event ButtonClickedEventHandler? RefreshClicked;
    public event ButtonClickedEventHandler? ShareClicked;

    public Button searchButton { get; set; } = null!;
    public Button calendarButton { get; set; } = null!;
    public Button visibleTonightButton { get; set; } = null!;
    public Button menuButton { get; set; } = null!;

    /// <summary>The round button's face that draws a curve.</summary>
    public Button photoButton { get; set; } = null!;

    /// <summary>Its face that takes the curve away.</summary>
    public Button closeShareButton { get; set; } = null!;
    public Button refreshButton { get; set; } = null!;
    public Button shareButton { get; set; } = null!;
    public MainButtonsBarAnimator animator { get; set; } = null!;

    public MainButtonsBarState State
    {
        get => _state;
        set
        {
            if (value == _state)
                return;
            _state = value;
            animator.AnimateChangeToState(value);
        }
    }

    public bool IsRefreshButtonEnabled
    {
        get;
        set => Enable(refreshButton, field = value);
    } = true;

    public bool IsShareButtonEnabled
    {
        get;
        set => Enable(shareButton, field = value);
    } = true;

    /// <summary>How far the round button rises above the bar, in points.</summary>
    public float MaxExtraTopHeight => animator.MaxExtraTopHeight;

    protected override void OnCreate()
    {
        base.OnCreate();
        searchButton.OnButtonClick = _ => SearchClicked?.Invoke();
        calendarButton.OnButtonClick = _ => CalendarClicked?.Invoke();
        visibleTonightButton.OnButtonClick = _ => VisibleTonightClicked?.Invoke();
        menuButton.OnButtonClick = _ => MenuClicked?.Invoke();
        photoButton.OnButtonClick = _ => PhotoClicked?.Invoke();
        closeShareButton.OnButtonClick = _ => CloseShareClicked?.Invoke();
        refreshButton.OnButtonClick = _ => RefreshClicked?.Invoke();
        shareButton.OnButtonClick = _ => ShareClicked?.Invoke();
    }

    private static void Enable(Button button, bool isEnabled) => (button.MouseControl, button.alpha) = (isEnabled, isEnabled ? 1 : DisabledAlpha);
}
