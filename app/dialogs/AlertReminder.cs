using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the user name a reminder and choose how long before its moment it comes.</summary>
/// <remarks>It works on a copy; OK writes name and lead time back. Whoever opened it stores the reminder.</remarks>
public class AlertReminder : Alert
{
    private const string Alerts = "alerts";

    private Notification _sourceNotification = null!;
    private INotificationProvider? _notificationProvider;
    private ISkyObjectAutoNotificationProvider? _autoProvider;
    private bool _isCreate;

    // The lead time that it begins with isn't the user's doing: as long as nobody has touched it, nothing is red.
    private bool _isLeadChosen;
    private bool _wasInTime;

    public EditText Edit { get; set; } = null!;
    public Colored? EditFrame { get; set; }
    public SpriteText? Date { get; set; }
    public SpriteText IntervalText { get; set; } = null!;
    public SpriteText LocationText { get; set; } = null!;
    public SpriteText ObjectText { get; set; } = null!;
    public SpriteText CoordinatesText { get; set; } = null!;

    /// <summary>Holds the facts above.</summary>
    public DialogLines Lines { get; set; } = null!;
    public Slider Slider { get; set; } = null!;

    /// <summary>Shows the lead time.</summary>
    public SpriteText SliderText { get; set; } = null!;
    public SpriteText? SliderMin { get; set; }
    public SpriteText? SliderMax { get; set; }

    /// <summary>Minutes to which lead times are rounded up.</summary>
    public int SliderStep { get; set; } = 5;

    /// <summary>The copy.</summary>
    public Notification Notification { get; private set; } = null!;

    /// <summary>The user can still be told in time.</summary>
    public bool IsIntervalValid => Notification.IsAutomatic || Notification.FireDate > WallClock.Utc;

    /// <summary>There is an equal one. A reminder that is being edited isn't its own double.</summary>
    public bool HasNotification => (_isCreate || !Notification.Equals(_sourceNotification)) && (Notification.IsAutomatic
        ? _autoProvider?.HasNotificationWithEqualKeyProperties(Notification, false) : _notificationProvider?.HasNotification(Notification)) == true;

    /// <summary>0 to an hour is the first half of the slider, an hour to a day the second.</summary>
    public static double MinutesOf(double progress) => progress < 0.5 ? 120 * progress : ((46 * progress) - 22) * 60;

    /// <inheritdoc cref="MinutesOf"/>
    public static double ProgressOf(double minutes) => minutes < 60 ? minutes / 120 : ((minutes / 60) + 22) / 46;

    /// <summary>Up to the next step; for reminders of passes down to whole hours from the first hour on.</summary>
    public static double RoundWithStep(double minutes, bool isAutomatic, int step)
    {
        // The way over the slider leaves a trace behind the point.
        minutes = Math.Round(minutes, 3);
        return isAutomatic && minutes >= 60 ? Math.Floor(minutes / 60) * 60 : Math.Ceiling(Math.Truncate(minutes) / step) * step;
    }

    /// <summary>The reminder's own lead time, or the longest with which it still comes after the dialog has been read; 0 when none is left.</summary>
    public double LongestLead(Notification notification)
    {
        var lead = notification.AlertTime;
        while (!notification.IsAutomatic && lead > 0 && new Notification(notification, lead).FireDate <= WallClock.Utc.AddMinutes(1))
            lead = Math.Max(0, lead - SliderStep);
        return lead;
    }

    /// <param name="create">Otherwise a stored one is changed.</param>
    public void Init(Notification notification, bool create)
    {
        (_sourceNotification, _isCreate) = (notification, create);
        (_notificationProvider, _autoProvider) =
            (ServiceInitializer.Instance<INotificationProvider>(), ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>());
        Notification = new(notification, notification.IsAutomatic ? RoundWithStep(notification.AlertTime, true, SliderStep) : notification.AlertTime);
        (OkTitle, CancelTitle) = (Localization.Localize("REMINDER_ALERT_OK", Alerts), Localization.Localize("REMINDER_ALERT_CANCEL", Alerts));
        Title = Localization.Localize("REMINDER_ALERT_TITLE", Alerts);
        Edit.PlaceHolder?.Text = Localization.Localize("REMINDER_ALERT_PLACEHOLDER", Alerts);
        Slider.Progress = ProgressOf(Notification.AlertTime);
        SliderMin?.Text = "0";
        SliderMax?.Text = Localization.Localize("ONE_DAY");

        Date?.Text = notification.IsAutomatic ? "" : notification.FormatFullDate();
        LocationText.Text = notification is { IsAutomatic: true, Location.Kind: Location.Type.GPS }
            ? Localization.Localize("LOCATION_DEVICE")
            : notification.FormatLocation();
        var name = Notification.Name = create ? ReminderTexts.DefaultName(notification) : notification.Name ?? "";
        (Edit.MaxCharacters, Edit.Text) = (Math.Max(SearchTemplates.MostLetters, name.Length), name);
        (ObjectText.Text, CoordinatesText.Text) = notification.FormatDetails(Notification.Name, notification.IsAutomatic ? "" : notification.FormatAltAzm());

        _isLeadChosen = false;
        Refresh();
        UpdateLayout();
    }

    public override void CloseAction(string action)
    {
        if (action == ButtonOk && !IsClosing && !IsClosed)
        {
            // Its time may have passed in this very moment. What can't come any more isn't confirmed, and changes no stored one.
            if (!IsIntervalValid)
            {
                Refuse();
                return;
            }

            // The last letter may not have been told yet.
            var source = _sourceNotification;
            source.Name = Edit.Text;
            source.IsCustomName = source.Name != ReminderTexts.DefaultName(Notification);
            source.IsCustomSound = ServiceInitializer.Instance<Service.RemoteConfig>()?.GetValue<bool>("notification_custom_sound") == true;
            source.AlertTime = Notification.AlertTime;
        }

        base.CloseAction(action);
    }

    protected override void UpdateLayout()
    {
        Lines.Fit(ContentControl!, FittedSize.X);
        base.UpdateLayout();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Edit.ReturnKey = EditText.ReturnKeyType.Done;
        Edit.OnTextChanged = (_, text) =>
        {
            Notification.Name = text;
            Refresh();
        };
        Slider.OnChanged = (_, progress, _) =>
        {
            _isLeadChosen = true;
            Notification.AlertTime = RoundWithStep(MinutesOf(progress), Notification.IsAutomatic, SliderStep);
            Refresh();
        };
        Styles.Instance.OnModeChanged += Recolor;
    }

    /// <summary>Whoever leaves it open learns when it is too late.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsClosing && !IsClosed && Notification is not null && _wasInTime && !IsIntervalValid)
            Refuse();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Styles.Instance.OnModeChanged -= Recolor;
    }

    /// <summary>The colour of the time stands within its sentence.</summary>
    private void Recolor()
    {
        if (Notification is not null)
            Refresh();
    }

    private void Refuse()
    {
        _isLeadChosen = true;
        Refresh();
    }

    private void Refresh()
    {
        var (isNamed, isInTime, isDouble) = (!string.IsNullOrWhiteSpace(Edit.Text), IsIntervalValid, HasNotification);
        _wasInTime = isInTime;
        var isRefused = isDouble || (!isInTime && _isLeadChosen);
        (OkButton as ButtonDisabled)?.Enabled = isNamed && isInTime && !isDouble;
        SliderText.Text = Notification.FormatTimeComment(Notification.AlertTime);
        SliderText.ColorTag = isRefused ? "AlertRequiredField" : "AlertWhiteText";
        IntervalText.Text = FormatInterval(isNamed, isInTime, isDouble);
        IntervalText.ColorTag = isRefused ? "AlertRequiredField" : "SecondaryTextColor";
        EditFrame?.SetActive(!isNamed);
        UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
    }

    private string FormatInterval(bool isNamed, bool isInTime, bool isDouble)
    {
        if (isDouble)
            return Localization.Localize("REMINDER_ALERT_DUPLICATED_NOTIFICATION", Alerts);
        if (!isInTime)
            return Notification.Param.Jd > TimeUtils.GetNowJD()
                ? Localization.Localize("REMINDER_ALERT_TOO_LATE", Alerts) : Localization.Localize("REMINDER_MISSED");
        if (!isNamed)
            return Localization.Localize("REMINDER_ALERT_NAME_NEEDED", Alerts);
        if (Notification.IsAutomatic && Notification.LacksPasses())
            return Localization.Localize("PASSES_NO_ORBIT");
        var lead = Notification.AlertTime;
        return Notification.IsAutomatic
            ? BeforeEachPass(Localization.Localize("REMINDER_ALERT_INTERVAL_NEXT_PASS", Alerts), Notification.FormatTimeComment(lead))
            : TimePhraseFactory.AlertReminderIntervalPhrase(Notification.FormatDate(lead), Notification.FormatTime(lead, false), "AlertWhiteText").Text;
    }

    /// <summary>"One day" is written small unless it begins the sentence.</summary>
    private static string BeforeEachPass(string sentence, string lead)
    {
        const string Place = "%{RT_time}";
        return sentence.Replace(Place, sentence.StartsWith(Place, StringComparison.Ordinal) ? lead : char.ToLowerInvariant(lead[0]) + lead[1..],
            StringComparison.Ordinal);
    }
}
