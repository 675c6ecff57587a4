using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>Shows at full size where a body stands among the planets, at the moment of its own clock.</summary>
public sealed class SpaceInfoCard : Panel, INavigationPanel
{
    private SpaceInfoCardState? _state;

    // From the template.
    public SpaceViewControl _space { get; set; } = null!;
    public TimeProvider _timeProvider { get; set; } = null!;
    public TimeMachine _timeMachine { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    private static IReminderAlertController? Reminders => ServiceInitializer.Instance<IReminderAlertController>();

    public void SetState(IPanelState panelState, Action ready)
    {
        _state = panelState as SpaceInfoCardState;
        if (_state is { } state && ServiceInitializer.Instance<ISkyCore>() is { } sky)
        {
            state.Init(_timeProvider, sky.LocationProvider);
            _timeMachine.Follow(state);
            UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

            // The first clock fixes the direction of the view, so it comes before the body.
            _space.TimeData = state.TimeProvider!.TimeData;
            _space.SelectedObject = state.Object;
            (_space.UserTan, _space.UserRotation) = (state.UserTan, state.UserRotation);
        }

        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        _timeMachine.NotificationSet += OnNotificationSet;
        _timeMachine.NotificationDisabled += OnNotificationDisabled;
    }

    protected override void OnDestroy()
    {
        _timeMachine.NotificationSet -= OnNotificationSet;
        _timeMachine.NotificationDisabled -= OnNotificationDisabled;
        base.OnDestroy();
    }

    private void OnNotificationSet(double jd)
    {
        if (_state is not { } state || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var type = Notification.GetNotificationType(state.Object, jd, sky.Navigator);
        Reminders?.CreateReminderForSave(new(Notification.OfObject, new(jd, state.CurrentParams), state.Object, type),
            this, ReminderSource.TimeMachine_Space);
    }

    private void OnNotificationDisabled() => Reminders?.NotificationBellDisabled();
}
