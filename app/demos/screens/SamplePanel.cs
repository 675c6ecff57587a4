/*
 * A base for panels that try out the navigation: each button calls one of its operations, and two
 * of them open PanelA or PanelB with a text naming the sender and the time. The template sets the
 * buttons and texts before OnCreate, which wires them to the NavigationManager. The manager calls
 * SetState with the state, whose text is then shown. Its events for minimizing and maximizing
 * switch the drag handle on and off.
 */
using System.Globalization;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>A screen with a button for everything that the navigation can do. Two classes of it, so that one can go from one to the other.</summary>
internal abstract class SamplePanel : Control, INavigationPanel
{
    /// <summary>
    /// Kept so that OnDestroy can unsubscribe; null when there was no such service at creation.
    /// </summary>
    private NavigationManager? _navigation;

    // From the template.
    public Button OpenAButton { get; set; } = null!;
    public Button OpenBButton { get; set; } = null!;
    public Button BackToMainScreenButton { get; set; } = null!;
    public Button BackButton { get; set; } = null!;
    public Button Back2StepsButton { get; set; } = null!;
    public Button MinimizeButton { get; set; } = null!;
    public Button MaximizeButton { get; set; } = null!;
    public SpriteText StateText { get; set; } = null!;

    /// <summary>Shown while the panel is minimized.</summary>
    public Control DragControl { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    /// <summary>
    /// Goes into the text of the next panel as its sender.
    /// </summary>
    protected abstract string Title { get; }

    /// <summary>What a state brings along, with the time of the click.</summary>
    public static string TextFrom(string sender) =>
        string.Create(CultureInfo.InvariantCulture, $"State passed from {sender} {WallClock.Utc.ToLocalTime():hh:mm:ss}");

    public void SetState(IPanelState state, Action ready)
    {
        // A state that is not an ISamplePanelState leaves the quotes empty.
        StateText.Text = $"Panel State: \"{(state as ISamplePanelState)?.Text}\"";
        ready();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Without a navigation the buttons stay without these actions.
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        navigation.MinimizationStarted += ShowDragControl;
        navigation.MaximizationFinished += HideDragControl;
        OpenAButton.OnButtonClick += _ => navigation.Open(new PanelAState(TextFrom(Title)));
        OpenBButton.OnButtonClick += _ => navigation.Open(new PanelBState(TextFrom(Title)));
        BackToMainScreenButton.OnButtonClick += _ => navigation.BackToMainScreen();
        BackButton.OnButtonClick += _ => navigation.Back();
        Back2StepsButton.OnButtonClick += _ =>
        {
            // With the stack main, A, B the count is 3 and ^3 is the main screen, two steps down.
            // With only two entries ^3 would be out of range, so the click does nothing.
            if (navigation.OpenedStack.Count > 2)
                navigation.Back(navigation.OpenedStack[^3]);
        };
        MinimizeButton.OnButtonClick += _ => navigation.MinimizeTopPanel();
        MaximizeButton.OnButtonClick += _ => navigation.MaximizeTopPanel();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // A panel begins at full height, so the handle is hidden each time it is enabled.
        DragControl.SetActive(false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Only the manager's events need undoing, as it can outlive the panel and would go on
        // calling it. Nothing is done if it was never found or is already gone.
        if (!_navigation.IsAlive() || _navigation is not { } navigation)
            return;
        navigation.MinimizationStarted -= ShowDragControl;
        navigation.MaximizationFinished -= HideDragControl;
    }

    private void ShowDragControl(NavigationManager sender, INavigationPanel panel) => DragControl.SetActive(true);
    private void HideDragControl(NavigationManager sender, INavigationPanel panel) => DragControl.SetActive(false);
}
