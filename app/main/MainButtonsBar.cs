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

    public Button SearchButton { get; set; } = null!;
    public Button CalendarButton { get; set; } = null!;
    public Button VisibleTonightButton { get; set; } = null!;
    public Button MenuButton { get; set; } = null!;

    /// <summary>The round button's face that draws a curve.</summary>
    public Button PhotoButton { get; set; } = null!;

    /// <summary>Its face that takes the curve away.</summary>
    public Button CloseShareButton { get; set; } = null!;
    public Button RefreshButton { get; set; } = null!;
    public Button ShareButton { get; set; } = null!;
    public MainButtonsBarAnimator Animator { get; set; } = null!;

    public MainButtonsBarState State
    {
        get => _state;
        set
        {
            if (value == _state)
                return;
            _state = value;
            Animator.AnimateChangeToState(value);
        }
    }

    public bool IsRefreshButtonEnabled
    {
        get;
        set => Enable(RefreshButton, field = value);
    } = true;

    public bool IsShareButtonEnabled
    {
        get;
        set => Enable(ShareButton, field = value);
    } = true;

    /// <summary>How far the round button rises above the bar, in points.</summary>
    public float MaxExtraTopHeight => Animator.MaxExtraTopHeight;

    protected override void OnCreate()
    {
        base.OnCreate();
        SearchButton.OnButtonClick = _ => SearchClicked?.Invoke();
        CalendarButton.OnButtonClick = _ => CalendarClicked?.Invoke();
        VisibleTonightButton.OnButtonClick = _ => VisibleTonightClicked?.Invoke();
        MenuButton.OnButtonClick = _ => MenuClicked?.Invoke();
        PhotoButton.OnButtonClick = _ => PhotoClicked?.Invoke();
        CloseShareButton.OnButtonClick = _ => CloseShareClicked?.Invoke();
        RefreshButton.OnButtonClick = _ => RefreshClicked?.Invoke();
        ShareButton.OnButtonClick = _ => ShareClicked?.Invoke();
    }

    private static void Enable(Button button, bool isEnabled) => (button.MouseControl, button.Alpha) = (isEnabled, isEnabled ? 1 : DisabledAlpha);
}
