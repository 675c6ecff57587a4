using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The light of the chosen day: its chart, and the times of Sun, Moon, darkness and twilights.</summary>
public abstract class VisibilityBlock : Control
{
    /// <summary>Free at the left and right, in points.</summary>
    public const float Side = 20;

    protected const float LineHeight = 20, CaptionHeight = 16, GroupSpace = 12;

    // Sun and twilights; then those of the Moon.
    public IndexedHrefClickedHandler? IndexedHrefSunClicked { get; set; }
    public IndexedHrefClickedHandler? IndexedHrefSunPressed { get; set; }
    public IndexedHrefClickedHandler? IndexedHrefMoonClicked { get; set; }
    public IndexedHrefClickedHandler? IndexedHrefMoonPressed { get; set; }

    // From the template.
    public Twilights Twilights { get; set; } = null!;
    public CalendarTimeControl[] SunTimes { get; set; } = [];
    public CalendarTimeControl[] MoonTimes { get; set; } = [];
    public MoonTextBlockWithoutIcon DayDuration { get; set; } = null!;
    public SpriteText DarknessTitle { get; set; } = null!;
    public PeriodControl[] Darkness { get; set; } = [];

    private (float Width, bool IsNarrow) _placedFor;
    private string? _timeSize;

    /// <summary>On days on which the Moon rises or sets less often, a dash takes the place of the missing time.</summary>
    protected virtual int LeastMoonTimes => 1;

    protected VisibilityInfo Today { get; private set; }
    protected LocalDaySpan Day { get; private set; }

    public void Init(VisibilityInfo todayInfo, VisibilityInfo yesterdayInfo, VisibilityInfo tomorrowInfo, SkyParams param)
    {
        (Today, Day) = (todayInfo, new(param));
        Twilights.SetTexts(todayInfo, yesterdayInfo, tomorrowInfo, Day, IndexedHrefSunClicked, IndexedHrefSunPressed);
        SetSun();
        SetMoon();
        SetDarkness();
        ShowCharts(yesterdayInfo, tomorrowInfo);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _placedFor = default;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(inPoints: true).X;
        var room = (width, Device.IsPortrait);
        if (_placedFor == room || Today.MoonAppearances == null)
            return;
        _placedFor = room;
        SizeTimes(CalendarInfoBlockHelper.IsLargeDevice(width) ? "TextSize" : "CaptionSize");
        Twilights.Fit(width - (2 * Side));
        Place(width);
    }

    /// <summary>For a width, in points.</summary>
    protected abstract void Place(float width);
    protected abstract void ShowCharts(VisibilityInfo yesterday, VisibilityInfo tomorrow);

    /// <summary>One below the other, from a place on. Hidden ones take no room.</summary>
    /// <returns>Where the next one would stand.</returns>
    protected static float Stack(float top, params ReadOnlySpan<Control> lines)
    {
        foreach (var line in lines)
        {
            if (!line.SceneObject.Active)
                continue;
            line.BorderMax = line.BorderMax with { Y = top };
            top += line.DesignSize.Y;
        }

        return top;
    }

    /// <summary>Where the picture leaves little room beside it, the times are written smaller.</summary>
    private void SizeTimes(string sizeTag)
    {
        if (_timeSize == sizeTag)
            return;
        _timeSize = sizeTag;
        foreach (var time in (ReadOnlySpan<CalendarTimeControl>)[.. SunTimes, .. MoonTimes,
            .. Darkness.SelectMany(static it => (CalendarTimeControl[])[it.StartTime, it.EndTime])])
            time.Resize(sizeTag);
        foreach (var period in Darkness)
            period.Fit();
    }

    private void SetSun()
    {
        Set(SunTimes[0], Today.SunAppearance.Rise, NotificationType.Object_Rise, isRise: true);
        Set(SunTimes[1], Today.SunAppearance.Set, NotificationType.Object_Set, isRise: false);
        DayDuration.Init(Localization.Localize("CALENDAR_VISIBILITY_DAY_DURATION"), CalendarInfoBlockHelper.DayDuration(Today, Day));

        // A sunset after midnight is told here, or no day would have it.
        void Set(CalendarTimeControl control, double jd, NotificationType type, bool isRise) =>
            CalendarInfoBlockHelper.SetHrefText(control, jd, Day, IndexedHrefSunClicked, IndexedHrefSunPressed, type, fullInfo: true, isRise);
    }

    private void SetMoon()
    {
        var beginsWithRise = Today.MoonAppearances is not [{ IsRise: false }, ..];
        for (var i = 0; i < MoonTimes.Length; i++)
        {
            MoonTimes[i].SceneObject.Active = i < Math.Max(LeastMoonTimes, Today.MoonAppearances.Count);
            if (i >= Today.MoonAppearances.Count)
            {
                MoonTimes[i].Init(TextType.Dash, "", LeastMoonTimes > 1 ? beginsWithRise == (i % 2 == 0) : null);
                continue;
            }

            var (moment, type) = (Today.MoonAppearances[i], NotificationType.Object_Set);
            if (moment.IsRise)
                type = NotificationType.Object_Rise;
            CalendarInfoBlockHelper.SetHrefText(MoonTimes[i], moment.Jd, Day, IndexedHrefMoonClicked, IndexedHrefMoonPressed, type,
                fullInfo: false, moment.IsRise);
        }
    }

    /// <summary>Periods that touch this day; what was over before its midnight belongs to the day before.</summary>
    private void SetDarkness()
    {
        var shown = 0;
        foreach (var (period, start) in (ReadOnlySpan<(TimePeriodInterval?, NotificationType)>)[
            (Today.FirstTotalDarkness, NotificationType.FirstTotalDarknessStart), (Today.SecondTotalDarkness, NotificationType.SecondTotalDarknessStart)])
        {
            if (period is not { } its || its.EndJd <= Day.Start || its.StartJd >= Day.End)
                continue;

            // The first one shown is called the first; the type for an end follows that for its start.
            Set(Darkness[shown], its.StartJd, its.EndJd, shown == 0 ? NotificationType.FirstTotalDarknessStart : start);
            shown++;
        }

        DarknessTitle.Text = Localization.Localize(shown == 0 ? "CALENDAR_VISIBILITY_NO_DARKNESS" : "CALENDAR_VISIBILITY_TOTAL_DARKNESS");
        for (var i = 0; i < Darkness.Length; i++)
            Darkness[i].SceneObject.Active = i < shown;

        void Set(PeriodControl control, double from, double to, NotificationType type)
        {
            CalendarInfoBlockHelper.SetHrefText(control.StartTime, from, Day, IndexedHrefSunClicked, IndexedHrefSunPressed, type, fullInfo: true, null);
            CalendarInfoBlockHelper.SetHrefText(control.EndTime, to, Day, IndexedHrefSunClicked, IndexedHrefSunPressed, type + 1, fullInfo: true, null);
            control.Fit();
        }
    }
}
