using System.Collections;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>A card with tabs about one thing, with the star of the favourites and a clock of its own.</summary>
/// <remarks>One card serves one state after the other.</remarks>
public abstract class InfoCard<TState> : Panel, INavigationPanel where TState : class, IPanelState, IViewState
{
    private IFavoritesProvider? _favoritesProvider;

    // From the template.
    public InfoCardHeader Header { get; set; } = null!;
    public AnimatedTabControl TabControl { get; set; } = null!;
    public CheckBox FavoritesCheckBox { get; set; } = null!;
    public Control DinamicControl { get; set; } = null!;

    /// <summary>The card's own clock.</summary>
    public TimeProvider TimeProvider { get; set; } = null!;
    public TimeMachine TimeMachine { get; set; } = null!;
    public Control TimeMachineSpace { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    protected static bool IsVertical => Device.IsPortrait;
    private static IReminderAlertController? Reminders => ServiceInitializer.Instance<IReminderAlertController>();

    protected NavigationManager? Navigation { get; private set; }
    protected TState? ShownState { get; private set; }

    /// <summary>The present, as it was when the state came.</summary>
    protected SkyParams Present { get; private set; }

    /// <summary>The moment that the card shows.</summary>
    protected (SkyParams Params, bool Now) Moment => (ShownState!.CurrentParams, ShownState.IsNow);

    /// <summary>The shown tab doesn't have yet what the card opens with.</summary>
    protected virtual bool IsFilling => false;

    public void SetState(IPanelState panelState, Action ready)
    {
        ShownState = panelState as TState;
        if (ShownState != null && ServiceInitializer.Instance<ISkyCore>() is { } sky)
            Init(ShownState, sky);
        if (IsFilling)
            Dispatcher.Add(AnswerWhenFilled(ready));
        else
            ready();
    }

    private IEnumerator AnswerWhenFilled(Action ready)
    {
        while (this.IsAlive() && IsFilling)
            yield return null;
        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        _favoritesProvider = ServiceInitializer.Instance<IFavoritesProvider>();
        Navigation = ServiceInitializer.Instance<NavigationManager>();
        Navigation?.MinimizationStarted += OnMinimizationStarted;
        TimeMachine.NotificationSet += OnNotificationSet;
        TimeMachine.NotificationDisabled += OnNotificationDisabled;
        TabControl.OnElementSelected = (_, sender) => SelectTab(sender.SceneObject.Name, true);
        FavoritesCheckBox.OnButtonClick = OnFavoriteClicked;
        Header.ShareClicked = _ => ServiceInitializer.Instance<ScreenSharing>()?.Share(ShownState!);
    }

    protected override void OnDestroy()
    {
        if (Navigation.IsAlive())
            Navigation!.MinimizationStarted -= OnMinimizationStarted;
        TimeMachine.NotificationSet -= OnNotificationSet;
        TimeMachine.NotificationDisabled -= OnNotificationDisabled;
        base.OnDestroy();
    }

    protected abstract void Init(TState state, ISkyCore sky);
    protected abstract void SelectTab(string tab, bool forcedLayout);
    protected abstract void OnNotificationSet(double jd);
    protected abstract bool IsFavorite(IFavoritesProvider favorites);
    protected abstract void SetFavorite(IFavoritesProvider favorites, bool isFavorite);

    protected void BindClock(TState state, ISkyCore sky)
    {
        Present = sky.SkyParamsProvider().Now;
        state.Init(TimeProvider, sky.LocationProvider);
    }

    /// <summary>It takes no room as long as nobody keeps favourites.</summary>
    protected void ShowStar()
    {
        FavoritesCheckBox.SceneObject.Active = _favoritesProvider != null;
        FavoritesCheckBox.SetOn(_favoritesProvider is { } favorites && IsFavorite(favorites));
    }

    protected void Open(IPanelState state) => Navigation?.Open(state);
    protected void Remind(Notification notification, ReminderSource source) => Reminders?.CreateReminderForSave(notification, this, source);

    /// <summary>A full store refuses: the star shows what it says.</summary>
    private void OnFavoriteClicked(Button sender)
    {
        if (_favoritesProvider is not { } favorites || ShownState == null)
            return;
        SetFavorite(favorites, FavoritesCheckBox.On);
        FavoritesCheckBox.SetOn(IsFavorite(favorites));
    }

    private void OnNotificationDisabled() => Reminders?.NotificationBellDisabled();
    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => TimeMachine.Stop();
}
