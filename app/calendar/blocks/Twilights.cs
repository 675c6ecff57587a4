using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>When each kind of twilight begins in the morning and ends in the evening.</summary>
public sealed class Twilights : Control
{
    /// <summary>Points that it needs when its times take two lines.</summary>
    public const float TallestHeight = Height + PeriodControl.LineStep;

    private const float Height = 84, Gap = 8;

    /// <summary>Civil, nautical, astronomical.</summary>
    public PeriodControl[] Periods { get; set; } = [];

    public void SetTexts(VisibilityInfo today, VisibilityInfo yesterday, VisibilityInfo tomorrow, LocalDaySpan day,
        IndexedHrefClickedHandler? clicked, IndexedHrefClickedHandler? pressed)
    {
        Set(0, today.CivilTwilight, yesterday.CivilTwilight, tomorrow.CivilTwilight, NotificationType.CivilTwilightMorningStart);
        Set(1, today.NauticalTwilight, yesterday.NauticalTwilight, tomorrow.NauticalTwilight, NotificationType.NauticalTwilightMorningStart);
        Set(2, today.AstronomicalTwilight, yesterday.AstronomicalTwilight, tomorrow.AstronomicalTwilight, NotificationType.AstronomicalTwilightMorningStart);

        // The type for the evening's end follows that for the morning's start.
        void Set(int index, MorningEveningPeriodTime its, MorningEveningPeriodTime before, MorningEveningPeriodTime after, NotificationType start)
        {
            var (period, (from, to)) = (Periods[index], Span(its, before, after));
            CalendarInfoBlockHelper.SetHrefText(period.StartTime, from, day, clicked, pressed, start, fullInfo: true, null);
            CalendarInfoBlockHelper.SetHrefText(period.EndTime, to, day, clicked, pressed, start + 1, fullInfo: true, null);
        }
    }

    /// <summary>Large letters and long times need two lines for each kind.</summary>
    /// <param name="width">Points.</param>
    public void Fit(float width)
    {
        var (share, inTwoLines) = (width / Periods.Length, false);
        foreach (var period in Periods)
        {
            period.Fit();
            inTwoLines |= period.DesignSize.X > share - Gap;
        }

        DesignSize = DesignSize with { Y = inTwoLines ? TallestHeight : Height };
        for (var i = 0; i < Periods.Length; i++)
        {
            Periods[i].Fit(inTwoLines);
            Periods[i].BorderMin = new(WholePixel((share * (i + 0.5f)) - (Periods[i].DesignSize.X / 2)), 0);
        }
    }

    /// <summary>On the last day before the bright nights of summer a kind comes in the morning only, on the first one after in the evening only.</summary>
    internal static (double FromJd, double ToJd) Span(MorningEveningPeriodTime today, MorningEveningPeriodTime yesterday,
        MorningEveningPeriodTime tomorrow) => (
        ShowYesterdayTwilight(today, yesterday) ? yesterday.EveningStartJd
            : today is { MorningStartJd: 0, MorningFinishJd: 0 } ? today.EveningStartJd : today.MorningStartJd,
        ShowTomorrowTwilight(today, tomorrow) ? tomorrow.MorningFinishJd
            : today is { EveningStartJd: 0, EveningFinishJd: 0 } ? today.MorningFinishJd : today.EveningFinishJd);

    /// <summary>This morning's has begun with the evening before: the night never got darker.</summary>
    internal static bool ShowYesterdayTwilight(MorningEveningPeriodTime today, MorningEveningPeriodTime yesterday) =>
        today is { MorningFinishJd: not 0, MorningStartJd: 0 } && yesterday is { EveningStartJd: not 0, EveningFinishJd: 0 };
    internal static bool ShowTomorrowTwilight(MorningEveningPeriodTime today, MorningEveningPeriodTime tomorrow) =>
        today is { EveningStartJd: not 0, EveningFinishJd: 0 } && tomorrow is { MorningFinishJd: not 0, MorningStartJd: 0 };
}
