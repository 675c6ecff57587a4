/*
 * Shows a body's place in space, with a clock and a time machine of its own. SetState binds the
 * state to that clock, lets the time machine follow it, and hands moment, body, zoom and rotation
 * to the space view. The time machine's bell comes back through two events, subscribed in OnCreate
 * and released in OnDestroy, and ends in the reminder controller.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>Shows at full size where a body stands among the planets, at the moment of its own clock.</summary>
public sealed class SpaceInfoCard : Panel, INavigationPanel
{
    private SpaceInfoCardState? _state;

    // From the template.
    public SpaceViewControl Space { get; set; } = null!;
    public TimeProvider TimeProvider { get; set; } = null!;
    public TimeMachine TimeMachine { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    /// <summary>
    /// Looked up anew at each use; without the service both handlers do nothing.
    /// </summary>
    private static IReminderAlertController? Reminders => ServiceInitializer.Instance<IReminderAlertController>();

    public void SetState(IPanelState panelState, Action ready)
    {
        // A state of another type becomes null here. Then, as without a sky core, nothing is set
        // up, but ready is still called, so the caller isn't left waiting.
        _state = panelState as SpaceInfoCardState;
        if (_state is { } state && ServiceInitializer.Instance<ISkyCore>() is { } sky)
        {
            // Goes first, because the time machine and the view below both work from the clock
            // that the state gets here.
            state.Init(TimeProvider, sky.LocationProvider);
            TimeMachine.Follow(state);
            UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

            // The first clock fixes the direction of the view, so it comes before the body.
            Space.TimeData = state.TimeProvider!.TimeData;
            Space.SelectedObject = state.Object;
            (Space.UserTan, Space.UserRotation) = (state.UserTan, state.UserRotation);
        }

        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        TimeMachine.NotificationSet += OnNotificationSet;
        TimeMachine.NotificationDisabled += OnNotificationDisabled;
    }

    protected override void OnDestroy()
    {
        TimeMachine.NotificationSet -= OnNotificationSet;
        TimeMachine.NotificationDisabled -= OnNotificationDisabled;
        base.OnDestroy();
    }

    private void OnNotificationSet(double jd)
    {
        if (_state is not { } state || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        // The kind of reminder depends on the body, the moment chosen and the sky's navigator, so
        // it is worked out anew for each bell.
        var type = Notification.GetNotificationType(state.Object, jd, sky.Navigator);
        Reminders?.CreateReminderForSave(new(Notification.OfObject, new(jd, state.CurrentParams), state.Object, type),
            this, ReminderSource.TimeMachine_Space);
    }

    private void OnNotificationDisabled() => Reminders?.NotificationBellDisabled();
}
