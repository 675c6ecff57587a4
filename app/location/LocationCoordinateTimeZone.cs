namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The time zone of a place, and whether it follows from the coordinates.</summary>
public sealed class LocationCoordinateTimeZone : Control
{
    private const float GapBeforeTime = 12;

    public event Action<bool>? SwitcherClick;
    public event Action? TimeZoneClick;

    public SpriteText? SwitcherText { get; set; }
    public SpriteText? TimezoneText { get; set; }
    public SpriteText? TimezoneName { get; set; }

    /// <summary>What clock and calendar show there now.</summary>
    public SpriteText? DateText { get; set; }
    public SpriteText? TimeText { get; set; }
    public Switcher? TimezoneSwitcher { get; set; }
    public Button? TimezoneButton { get; set; }

    public bool IsAuto => TimezoneSwitcher?.On == true;

    public void SetState(string name, string date, string time)
    {
        TimezoneName?.Text = name;
        DateText?.Text = date;
        TimeText?.Text = time;
    }

    public void SetSwitcher(bool on) => TimezoneSwitcher?.SetOn(on, false);

    public override void OnLayout()
    {
        base.OnLayout();

        // The label has the left half, the name the right one.
        var half = Size(true).X / 2;
        TimezoneText?.BorderMax = TimezoneText.BorderMax with { X = half };
        TimezoneName?.BorderMin = TimezoneName.BorderMin with { X = half };

        // Some clocks need more room than others: "12:22 PM".
        if (TimeText is { } time)
            DateText?.BorderMax = DateText.BorderMax with { X = time.BorderMax.X + time.GetTextWidth(time.Text) + GapBeforeTime };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SwitcherText?.Text = Localization.Localize("LOCATION_TIMEZONE_AUTOMATICALLY");
        TimezoneText?.Text = Localization.Localize("LOCATION_TIMEZONE");
        TimezoneSwitcher?.OnStateChanged += (_, on) => SwitcherClick?.Invoke(on);
        TimezoneButton?.OnButtonClick = _ => TimeZoneClick?.Invoke();
    }
}
