using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What an object is up to next: its passes and events.</summary>
public sealed class ObjectEventsTab : InfoCardTab
{
    private IObjectInfoProvider? _objectInfoProvider;
    private INavigationPanel? _panel;
    private ITimeProvider? _clock;
    private SkyParams _param;
    private double _filledJd;
    private bool _shouldUpdate;

    // Whose passes and events stand in the rows.
    private SkyObject? _shown;
    private Task? _work;

    // From the template.
    public TimeMachine TimeMachine { get; set; } = null!;
    public Control PassesTitleContainer { get; set; } = null!;
    public SpriteText PassesTitle { get; set; } = null!;
    public PassesListContainer Passes { get; set; } = null!;
    public Control EventsTitleContainer { get; set; } = null!;
    public SpriteText EventsTitle { get; set; } = null!;
    public InfoEventListContainer Events { get; set; } = null!;

    public ViewAllPassesEventClickedHandler? ViewAllPassesClicked { get; set; }
    public ObjectTimeClickedHandler? PassClicked { get; set; }
    public ObjectTimeClickedHandler? PassLongPressed { get; set; }
    public PassesReminderClickedHandler? PassesReminderClicked { get; set; }
    public ViewAllEventsEventClickedHandler? ViewAllEventsClicked { get; set; }
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }
    public EventSelectedHandler? EventViewInSkyClicked { get; set; }
    public EventSelectedHandler? EventSelected { get; set; }

    /// <summary>New rows are being worked out beside the frames.</summary>
    public bool IsFilling => _work != null;

    /// <param name="fromParam">The moment and place that the card shows.</param>
    /// <param name="provider">Whose passes and events.</param>
    /// <param name="panel">The card.</param>
    public void Init(SkyParams fromParam, IObjectInfoProvider provider, INavigationPanel panel)
    {
        _clock?.TimeChanged -= OnTimeChanged;
        _clock = TimeMachine.TimeProvider;
        _clock?.TimeChanged += OnTimeChanged;
        (_panel, _objectInfoProvider) = (panel, provider);
        EventsTitle.Text = Localization.Localize(HasPasses ? "VISIBLE_EVENTS" : "TAB_EVENTS");
        NeedsReset |= !HasRows;
        Fill(fromParam);
    }

    private bool HasRows => SkyObject.AreObjectsEqual(_shown, _objectInfoProvider?.CurrentObject);
    private bool HasPasses => _objectInfoProvider?.IsInTheSky != false;

    public override int ItemCount(int section) => HasRows ? 4 : 0;

    public override Control? CreateItem(int section, int index) => index switch
    {
        0 or 1 when !HasPasses => null,
        0 => PassesTitleContainer,
        1 => Passes,
        2 => EventsTitleContainer,
        _ => Events,
    };

    public override float GetItemSpace(int section, int index) => index switch
    {
        0 or 1 when !HasPasses => 0,
        0 => TitleSpace(PassesTitle),
        1 => Passes.Height,
        2 => TitleSpace(EventsTitle),
        _ => Events.Height,
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        PassesTitle.Text = Localization.Localize("VISIBLE_PASSES");
        Passes.ViewAllPassesClicked = () => ViewAllPassesClicked?.Invoke();
        Passes.PassesReminderClicked = () => PassesReminderClicked?.Invoke();
        Passes.PassClicked = (obj, param, type) => PassClicked?.Invoke(obj, param, type);
        Passes.PassLongPressed = (obj, param, type) => PassLongPressed?.Invoke(obj, param, type);
        Events.ViewAllEventsClicked = () => ViewAllEventsClicked?.Invoke();
        Events.EventTimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        Events.EventTimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
        Events.EventViewInSkyClicked = e => EventViewInSkyClicked?.Invoke(e);
        Events.EventSelected = e => EventSelected?.Invoke(e);
        Events.ResetContent = () => NeedsReset = true;
        TimeMachine.SpinnerStopped += OnSpinnerStopped;
    }

    protected override void OnDestroy()
    {
        TimeMachine.SpinnerStopped -= OnSpinnerStopped;
        _clock?.TimeChanged -= OnTimeChanged;
        base.OnDestroy();
    }

    private static float TitleSpace(SpriteText title) => title.BorderMin.Y + title.DesignSize.Y + title.BorderMax.Y;

    /// <summary>Begins to work out the rows, for who may look at them next.</summary>
    public Task Prepare(SkyParams param, IObjectInfoProvider provider) =>
        provider.Prepare(new(TimeUtils.StartOfDay(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc), param), Events.CountOfRequestedEvents);

    /// <summary>What stands there stays until the new rows are worked out.</summary>
    private void Fill(SkyParams param)
    {
        (_param, _filledJd, _shouldUpdate) = (param, param.Jd, false);
        _work = Prepare(param, _objectInfoProvider!);
        if (_work.IsCompleted)
            Show();
        else
            Dispatcher.Add(ShowAfter(_work));
    }

    /// <summary>Also while the card is still hidden.</summary>
    private IEnumerator ShowAfter(Task work)
    {
        yield return work;
        if (this.IsAlive() && _work == work)
            Show();
    }

    private void Show()
    {
        var provider = _objectInfoProvider!;
        (_work, _shown) = (null, provider.CurrentObject);
        Passes.Init(_param, provider);
        Events.Init(_param, provider, _panel!, () => Passes.KnownDays);
        NeedsReset = true;
    }

    /// <summary>With the present, which comes every frame, once a minute and when a pass is over; else at once, or when the scale stands still.</summary>
    private void OnTimeChanged(double jd)
    {
        if (!IsRunning || _objectInfoProvider == null || (_clock!.Now && Math.Abs(jd - _filledJd) < SkyParams.Minute && !Passes.IsFirstOver(jd)))
            return;
        if (TimeMachine.JdSpeed != 0)
            (_param, _shouldUpdate) = (new(jd, _param), true);
        else
            Fill(new(jd, _param));
    }

    private void OnSpinnerStopped()
    {
        if (_shouldUpdate && IsRunning)
            Fill(_param);
    }
}
