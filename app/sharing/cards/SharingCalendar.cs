/*
 * Makes a card of one calendar day. SetState fills title, place and date, then Ask requests the
 * data that the sharing type calls for. The answers arrive in callbacks and go to ShowList,
 * ShowMoon or ShowLight, which fill the content and then report the card ready. Those callbacks
 * check IsAwaited first, as SelfCleanup may have cleared _state, or the card may have become
 * ready, in the meantime.
 */
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>A day of the calendar, for others: its events, its meteor showers, its Moon, or its light.</summary>
public sealed partial class SharingCalendar : SharingSkyCard
{
    /// <summary>
    /// Null before SetState and again after SelfCleanup, which is how late answers find out that
    /// they are no longer wanted.
    /// </summary>
    private SharingCalendarState? _state;

    // From the template.
    public SharingRows EventsControl { get; set; } = null!;
    public SpriteText EmptyText { get; set; } = null!;
    public int MaxEventCount { get; set; }

    /// <summary>Most events that stand in one column; one less under a long title.</summary>
    public int CellsThreshold { get; set; }

    /// <summary>Nobody waits for answers when the card is gone, or was taken without them.</summary>
    private bool IsAwaited => _state != null && !IsReady;

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingCalendarState state)
            return;
        (_state, state.Params) = (state, Filled(state.Params));
        // The filled-in parameters have been stored back into the state by now; place, date and
        // requests all read them from there.
        Begin(state, isPreview);
        SetTitle(state, Localize(state.SharingType switch
        {
            SharingTypes.CalendarEvents => "SHARING_CALENDAR_EVENTS_TITLE",
            SharingTypes.CalendarMeteors => "SHARING_CALENDAR_METEORS_TITLE",
            SharingTypes.CalendarMoon => "SHARING_CALENDAR_MOON_TITLE",
            _ => "SHARING_CALENDAR_VISIBILITY_TITLE",
        }));
        SetLocation(state.Params);
        SetTime(DateTimeFormatterStyle.Long, DateTimeFormatterStyle.None, state.Params);
        // The plain background stands behind the glass for all types; only ShowMoon replaces it
        // later.
        Glass.Show(DefaultBackground.RealTex);
        // Without a provider no answer would ever come, so the card is ready at once, with its
        // heading alone.
        if (ServiceInitializer.Instance<IDayInfoProvider>() is { } days)
            Ask(days, state);
        else
            OnControlIsReady();
    }

    public override void SelfCleanup()
    {
        base.SelfCleanup();
        // Cleared before the Moon's resources go, so that IsAwaited is already false for whatever
        // answers later.
        _state = null;
        LeaveMoon();
    }

    private void Ask(IDayInfoProvider days, SharingCalendarState state)
    {
        switch (state.SharingType)
        {
            case SharingTypes.CalendarEvents:
                days.GetEvents(state.Params, (_, events) => ShowList([.. events.Select(static it => (it, ""))], "CALENDAR_NO_EVENTS"));
                break;
            case SharingTypes.CalendarMeteors:
                days.GetMeteorShowers(state.Params, (_, showers) => ShowList(WithPeaks(showers), "CALENDAR_NO_METEORS"));
                break;
            case SharingTypes.CalendarMoon:
                days.GetMoonFullInfo(state.Params, (_, moon) =>
                {
                    // Checked before the coroutine starts, since it would load photo resources for
                    // a card that is gone.
                    if (IsAwaited)
                        Run(ShowMoon(moon, state.Params));
                });
                break;
            // Both kinds of light chart end up here; ShowLight tells rings from bars by the
            // sharing type.
            default:
                AskForLight(days, state);
                break;
        }
    }

    /// <summary>A shower's peak isn't a row of its own.</summary>
    private static (CalendarEvent Event, string Mark)[] WithPeaks(IReadOnlyList<SortedEvent> showers) =>
    [
        .. showers.Where(static it => !IsPeak(it)).Select(it =>
            (it.CalendarEvent, showers.Any(peak => IsPeak(peak) && peak.Number == it.Number) ? Localize("SHARING_METEOR_PEAK") : "")),
    ];

    /// <summary>
    /// A peak has the Number of its shower. WithPeaks drops the peak and marks the shower instead:
    /// a shower 7 and a peak 7 become one row with the mark, a shower 8 without a peak a row with
    /// none.
    /// </summary>
    private static bool IsPeak(SortedEvent e) => e.CalendarEvent.Type == CalendarEventType.MeteorShowerPeak;

    private void ShowList((CalendarEvent Event, string Mark)[] events, string emptyKey)
    {
        if (!IsAwaited || _state is not { } state)
            return;
        if (events.Length == 0)
        {
            // The key names the usual message; WhyNone gets the day as well, to choose the text by
            // it.
            ShowMessage(EmptyText, ServiceInitializer.Instance<ICalendarDataProvider>().WhyNone(state.Params.Jd, emptyKey));
        }
        else
        {
            // A long title costs one row in each of two columns, hence two events fewer in all but
            // one fewer in a single column. With limits of 10 and 5 it leaves 8 and 4, so five
            // events are no longer shown wide.
            var (most, mostWide) = HasLongTitle ? (MaxEventCount - 2, CellsThreshold - 1) : (MaxEventCount, CellsThreshold);
            var shown = events.Take(most).ToArray();
            EventsControl.SceneObject.Active = true;
            EventsControl.Show(null, shown, isWide: shown.Length <= mostWide, (row, it) => row.Show(it.Event, state.Params, it.Mark, isDayKnown: true));
            EventsControl.KeepTextsWhole(mostWide);
            // Read after Show and KeepTextsWhole, so that it takes in the size they leave behind.
            ContentHeight = EventsControl.DesignSize.Y;
        }

        BeReadyWith(EventsControl);
    }

    /// <summary>Of this day and those beside it.</summary>
    private void AskForLight(IDayInfoProvider days, SharingCalendarState state)
    {
        var day = new LocalDaySpan(state.Params);
        var (infos, missing) = (new VisibilityInfo[3], 3);
        // Answers may come in any order, so the index fixes their places: 0 is the day before, 1
        // the day itself, 2 the day after.
        foreach (var (i, one) in ((SkyParams[])[day.Before.Day, day.Day, day.After.Day]).Index())
            days.GetVisibilityInfo(one, (_, info) =>
            {
                infos[i] = info;
                // The count goes down first, whether or not the card is still awaited, and only
                // the last of the three answers draws the chart.
                if (--missing == 0 && IsAwaited)
                    ShowLight(infos, state);
            });
    }

    private void ShowLight(VisibilityInfo[] infos, SharingCalendarState state)
    {
        var isRings = state.SharingType == SharingTypes.CalendarVisibilityCircleChart;
        // If the template can't be made, the card still gets ready, without a chart.
        if (TemplateParts.Create<VisibilityBlock>(isRings ? "Templates/Calendar/RingsBlock" : "Templates/Calendar/BarsBlock", Content.SceneObject) is { } block)
        {
            block.SceneObject.Add<ScreenBlock>();
            (block as VisibilityBlock_CircleChart)?.IsNarrow = false;

            // The card has margins of its own.
            (block.BorderMin, block.BorderMax) = (new(-VisibilityBlock.Side, 0), new(-VisibilityBlock.Side, 0));
            // In points: the card's inner width is halved, as the block is drawn at double size,
            // and the block's own margins are added, which the negative borders let hang over.
            // With 1000 inside and a Side of 20 that is 500 + 40 = 540.
            var width = ((DefaultFrameSize - Content.BorderMin.X - Content.BorderMax.X) / ScreenBlock.Scale) + (2 * VisibilityBlock.Side);
            // In points as well, while ContentHeight is in the card's units and gets the double:
            // 300 here take up 600 there.
            var height = isRings ? VisibilityBlock_CircleChart.ExpectedHeight(width, false) : VisibilityBlock_LineChart.ExpectedHeight(width);

            // On a picture no time leads anywhere.
            var links = new List<HrefAnalyzer>();
            block.SceneObject.All(links);
            foreach (var link in links)
                link.Normal = "TextColor";
            (block.DesignSize, ContentHeight) = (new(0, height), height * ScreenBlock.Scale);

            // Nothing follows that it would part from the table.
            block.Twilights.SceneObject.Find("below")?.Active = false;
            // The day itself comes first, then the day before and the day after, unlike the order
            // in infos.
            block.Init(infos[1], infos[0], infos[2], state.Params);
        }

        OnControlIsReady();
    }
}
