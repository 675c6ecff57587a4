using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>The passes of an object over the observer's place: those that are seen, or all of them.</summary>
public class PassesView : Panel, INavigationPanel
{
    private const string VisibleTab = "0", AllTab = "1";

    private IObjectInfoProvider? _objectInfoProvider;
    private PassesViewState? _state;
    private double? _epoch;

    // From the template.
    public SpriteText? Title { get; set; }
    public SpriteText? Comment { get; set; }
    public Button? ReminderButton { get; set; }
    public AnimatedTabControl? TabControl { get; set; }
    public PassesList? PassesList { get; set; }

    /// <summary>The panel's own clock.</summary>
    public TimeProvider? TimeProvider { get; set; }

    public Control RootControl => this;
    public override string PanelTag => "object_passes";
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    private ReminderSource Source => _state?.IsViewAllPasses == true ? ReminderSource.Passes_All : ReminderSource.Passes;

    public void SetState(IPanelState panelState, Action ready)
    {
        Leave();
        _state = panelState as PassesViewState;
        if (_state != null && ServiceInitializer.Instance<ISkyCore>() is { } sky)
        {
            _state.Init(TimeProvider!, sky.LocationProvider);
            _state.LocationProvider!.CurrentLocationChanged += LocationProviderOnCurrentLocationChanged;
            _state.TimeProvider!.TimeChanged += TimeProviderOnTimeChanged;
            _state.TimeProvider.DayChanged += TimeProviderOnDayChanged;
            Init(_state.Object);
        }
        ready();
    }

    public void Init(SkyObject obj)
    {
        ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial("Tutorial09", false);
        _objectInfoProvider = new ObjectInfoProvider(obj);
        Comment?.Text = _objectInfoProvider.Title;
        var isNew = _state?.CalculatedParam == default(SkyParams);
        SelectTab(_state?.IsViewAllPasses == true);
        if (isNew && PassesList?.Message == PassesListMessage.NoVisiblePasses)
            SelectTab(true);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    public void SelectTab(bool isViewAllPasses)
    {
        _state?.IsViewAllPasses = isViewAllPasses;
        TabControl?.SelectElement(isViewAllPasses ? AllTab : VisibleTab, false);
        UpdateData(force: true);
    }

    public void UpdateData(bool force)
    {
        if (_state == null || _objectInfoProvider == null)
            return;
        var now = _state.CurrentParams;
        if (!force && now == _state.CalculatedParam)
            return;
        PassesList?.Init(_objectInfoProvider, now, !_state.IsViewAllPasses, int.MaxValue, int.MaxValue);
        _epoch = Satellite.Of(_state.Object)?.EpochJd;
        _state.CalculatedParam = now;
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Text = Localization.Localize("PASSES");
        ReminderButton?.OnButtonClick = ReminderButtonClicked;
        TabControl?.Init([Localization.Localize("NEAREST_VISIBLE"), Localization.Localize("ALL_PASSES")]);
        TabControl?.OnElementSelected = OnElementSelected;
        if (PassesList is { } list)
            (list.TimeClicked, list.TimeLongPressed) = (OnTimeClicked, OnTimeLongPressed);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Orientation.Instance?.OrientationChanged += OnOrientationChanged;
        OnOrientationChanged();
    }

    /// <summary>A satellite has new elements.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Satellite.Of(_state?.Object)?.EpochJd != _epoch)
            UpdateData(force: true);
    }

    protected override void OnDestroy()
    {
        Orientation.Instance?.OrientationChanged -= OnOrientationChanged;
        Leave();
        base.OnDestroy();
    }

    private void Leave()
    {
        _state?.LocationProvider?.CurrentLocationChanged -= LocationProviderOnCurrentLocationChanged;
        _state?.TimeProvider?.TimeChanged -= TimeProviderOnTimeChanged;
        _state?.TimeProvider?.DayChanged -= TimeProviderOnDayChanged;
    }

    private void OnOrientationChanged()
    {
        PassesList?.MaxInset = InterfaceScript.ListInset;

        // Hidden for as long as nobody keeps reminders.
        ReminderButton?.SceneObject.Active = Device.IsPortrait && ServiceInitializer.Instance<IReminderAlertController>() != null;
    }

    private void OnElementSelected(TabControl who, Button sender)
    {
        var isAll = sender.SceneObject.Name == AllTab;
        var isOther = _state != null && _state.IsViewAllPasses != isAll;
        _state?.IsViewAllPasses = isAll;
        UpdateData(isOther);
    }

    // The rows stay right until the first of them is over. Where there are none, or one that doesn't end, the next day may bring others.
    private void TimeProviderOnTimeChanged(double jd)
    {
        if (PassesList?.FirsAppearanceSet is > 0 and var end && jd >= end)
            UpdateData(force: false);
    }

    private void TimeProviderOnDayChanged(double startOfDay) => UpdateData(force: true);
    private void LocationProviderOnCurrentLocationChanged(Location location) => UpdateData(force: false);

    private void OnTimeClicked(SkyObject skyObject, SkyParams param, NotificationType type)
    {
        ServiceInitializer.Instance<INotificationProvider>()?.PrepareNotification(skyObject, param, type);
        _state?.Source = NavigationSource.ObjectTime;
        ServiceInitializer.Instance<NavigationManager>()?.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(skyObject, param, false));
    }

    private void OnTimeLongPressed(SkyObject skyObject, SkyParams param, NotificationType type) =>
        ServiceInitializer.Instance<IReminderAlertController>()?.CreateReminderForSave(new(Notification.OfObject, param, skyObject, type), this, Source);

    private void ReminderButtonClicked(Button button)
    {
        if (_state is not { LocationProvider: { } place, Object: { } obj }
            || ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() is not { } reminders)
            return;
        if (reminders.CreateTemplateNotification((obj.Type, obj.Id), place.CurrentLocation, place.TimeZone) is { } template)
            ServiceInitializer.Instance<IReminderAlertController>()?.CreateReminderForSave(template, this, Source);
    }
}
