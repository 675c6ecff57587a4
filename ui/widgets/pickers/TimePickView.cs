using System.Collections;

namespace Ostrel;

/// <summary>The drums in the middle of their room: all of them, those of the date, or those of the time.</summary>
public sealed class TimePickView : Control
{
    public delegate void TimeSelectedDelegate((int Year, int Month, int Day, int Hour, int Minute) time, Action completion);

    // Between date and time, and between the drums of the time.
    private const float TimeSpace = 20;
    private const float DrumSpace = 4;

    public event TimeSelectedDelegate? TimeSelected;

    public DrumTimePicker TimePicker { get; set; } = null!;
    public Button? ConfirmButton { get; set; }

    /// <summary>Stands below the drums, as high as its lines need.</summary>
    public SpriteText? WarningText { get; set; }

    /// <summary>For a warning that an object is known for some time only: "{0}" stands for its name.</summary>
    public string FormatText => field ??= Localization.Localize("TIME_LIMITED_FOR_OBJECT", "main");

    /// <summary>Comes when the chosen time was taken.</summary>
    public Func<bool>? SettingTime { get; set; }

    public DrumMode Mode
    {
        get;
        set
        {
            field = value;
            ChangeDrumFields();
        }
    }

    private TextDrum LastOfDate => DateTimeFormatter.IsDayFirst ? TimePicker.Year : TimePicker.Day;

    protected override void OnCreate()
    {
        base.OnCreate();
        ConfirmButton?.OnButtonClick = _ => Confirm();
        ChangeDrumFields();
        if (WarningText is { } warning)
            Run(FitWarning(warning));
    }

    /// <summary>The system's clock may have another form than before.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused)
            TimePicker?.AmPm = Device.Is12HourFormat && Mode != DrumMode.Date;
    }

    /// <summary>The view has its width at the end of its first frame.</summary>
    private IEnumerator FitWarning(SpriteText warning)
    {
        const float LineSpacing = 1.5f;
        yield return Wait.EndOfFrame;
        var line = warning.GetTextSizeSimple(warning.Text);
        var room = Size(inPoints: true).X - warning.BorderMin.X - warning.BorderMax.X;
        warning.DesignSize = warning.DesignSize with { Y = (int)(line.Y * LineSpacing * MathF.Ceiling(line.X / room)) };
    }

    private void ChangeDrumFields()
    {
        if (TimePicker is not { } it)
            return;
        var (showDate, showTime) = (Mode != DrumMode.Time, Mode != DrumMode.Date);
        foreach (var drum in (ReadOnlySpan<Control>)[it.Year, it.Month, it.Day])
            drum.SetActive(showDate);
        foreach (var drum in (ReadOnlySpan<Control?>)[it.Hour, it.Minute, it.Colon])
            drum?.SetActive(showTime);
        it.AmPm = Device.Is12HourFormat && showTime;
        SetTimeBorder(showDate);
        var last = !showTime ? LastOfDate : it.AmPm ? it.Am : it.Minute;
        it.DesignSize = it.DesignSize with { X = last.BorderMin.X + last.DesignSize.X };
    }

    private void SetTimeBorder(bool showDate)
    {
        var it = TimePicker;
        var at = 0f;
        foreach (var drum in DateTimeFormatter.IsDayFirst ? (ReadOnlySpan<Control>)[it.Day, it.Month, it.Year] : [it.Year, it.Month, it.Day])
        {
            Put(drum, at);
            at = End(drum);
        }

        Put(it.Hour, showDate ? at + TimeSpace : 0);
        Put(it.Colon, End(it.Hour) - 1);
        Put(it.Minute, End(it.Hour) + DrumSpace);
        Put(it.Am, End(it.Minute) + DrumSpace);

        static float End(Control control) => control.BorderMin.X + control.DesignSize.X;
        static void Put(Control? control, float left) => control?.BorderMin = control.BorderMin with { X = left };
    }

    private void Confirm()
    {
        void Complete() => SettingTime?.Invoke();
        if (TimeSelected == null || TimePicker is null)
            Complete();
        else
            TimeSelected(TimePicker.Time, Complete);
    }
}
