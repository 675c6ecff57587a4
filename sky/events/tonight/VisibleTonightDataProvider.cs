using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Works out each night on a worker, one after the other.</summary>
public class VisibleTonightDataProvider : IVisibleTonightDataProvider, IDisposable
{
    /// <summary>Of one kind, in all nights together: as many as stand there at once.</summary>
    private const int ManyPasses = 1200;

    private volatile bool _isOver;
    private double _newsJd;

    public virtual IReadOnlyList<(CalendarEventObject Object, int Priority)>? AdditionalObjects { get; set; }
    public virtual int AdditionalObjectsLimit { get; set; } = 10;
    public bool HasFailed { get; private set; }
    public bool IsShortened { get; protected set; }

    /// <summary>The same of the night that is being answered.</summary>
    protected bool IsNightShortened { get; private set; }

    /// <summary>Nights that are still being worked out have nobody to answer, and nothing to ask.</summary>
    public void Dispose()
    {
        _isOver = true;
        GC.SuppressFinalize(this);
    }

    public virtual void RequestEvents(SkyParams param, VisibleTonightParams tonightParams, TavoroEventsReceivedCompletionHandler? completion)
    {
        (HasFailed, IsShortened) = (false, false);
        AskForNews();
        RequestEvents(param, tonightParams.TimeIntervalJd, tonightParams, completion);
    }

    public virtual void RequestSingleDayEvents(SkyParams param, VisibleTonightParams tonightParams, TavoroEventsReceivedCompletionHandler? completion)
    {
        var extra = ValidAdditionalObjects(param);
        ThreadPool.QueueUserWorkItem(_ =>
        {
            try
            {
                if (_isOver)
                    return;
                if (TodayDataHelper.CreateTodayData(param) is not { } todayData)
                {
                    Log.Error($"The night of {param} can't be worked out without a place and its time zone");
                    Answer(static () => default);
                    return;
                }

                // With the calendar as it is: what a server may add to it comes with the next question.
                todayData.RecalculateData();
                Answer(() => Select(todayData, param, tonightParams, extra));
            }
            catch (Exception e)
            {
                Answer(() => throw e);
            }
        });

        void Answer(Func<(List<CalendarEvent>?, bool)> select)
        {
            if (_isOver)
                return;
            var (events, isShortened) = ((List<CalendarEvent>?)null, false);
            try
            {
                (events, isShortened) = select();
            }
            catch (Exception e)
            {
                Log.Error($"The night of {param} can't be worked out: {e}");
            }

            // The Moon comes close each month: worth a row only when it is full.
            if (!TodaySpecialEventsCalculator.HasSupermoon(events))
                events?.RemoveAll(static it => it.Type == CalendarEventType.MoonAtPerigee);

            // It has taken its time.
            if (_isOver)
                return;
            Dispatcher.Add(() =>
            {
                HasFailed |= events == null;
                IsShortened |= IsNightShortened = isShortened;
                completion?.Invoke(param, [.. events ?? []]);
            });
        }
    }

    /// <summary>Once a day. An answer that changes the calendar comes with the next question.</summary>
    private void AskForNews()
    {
        var now = TimeUtils.GetNowJD();
        if (Math.Abs(now - _newsJd) < 1 || ServiceInitializer.Instance<ICalendarDataProvider>() is not { } calendar)
            return;
        calendar.CalendarDataUpdated += Told;
        calendar.Update();

        void Told(ICalendarDataProvider sender, bool success, bool notModified)
        {
            calendar.CalendarDataUpdated -= Told;
            if (success)
                _newsJd = now;
        }
    }

    private void RequestEvents(SkyParams param, double days, VisibleTonightParams tonightParams, TavoroEventsReceivedCompletionHandler? completion) =>
        RequestSingleDayEvents(param, tonightParams, (_, events) =>
        {
            if (days <= 1)
                completion?.Invoke(param, events);
            else
                RequestEvents(new(TimeUtils.StartOfNextDay(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc), param), days - 1, tonightParams,
                    (_, rest) => completion?.Invoke(param, [.. events, .. rest]));
        });

    private (List<CalendarEvent>? Events, bool IsShortened) Select(TodayData todayData, SkyParams param, VisibleTonightParams asked,
        IReadOnlyList<(CalendarEventObject, int)>? extra)
    {
        var calculator = todayData.Calculator;
        var wanted = new SkyTodayParams
        {
            MaxMagnitude = asked.Magnitude,
            // A satellite is far beyond the horizon for most of the night, and much fainter there than in its pass.
            CalcEventMagnitude = e => e.GetMagnitude(calculator.GetSkyObject,
                e.Type == CalendarEventType.AboveHorizon ? e.MagnitudeParam(param) : param, calculator.Navigator!),
            Direction = asked.Direction == VisibleTonightArea.Direction ? asked.DirectionVec : null,
            DirectionTolerance = asked.DirectionVecTolerance,
            SkyObjectTypes = asked.SkyObjectTypes,
        };
        if (asked.SkyObjectTypes is { } types)
            (wanted.MaxPassesPerSkyObjectType, wanted.MaxPassesPerSkyObject) =
                ((int)(ManyPasses / asked.TimeIntervalJd), types.Contains(SkyObjectType.Satellite) ? 3 : 2);
        var night = new TodaySpecialEventsCalculator(todayData)
        {
            AdditionalNakedEyeObjects = extra,
            AdditionalNakedEyeObjectsLimit = asked.SkyObjectTypes?.Contains(SkyObjectType.Satellite) == true
                ? (int)(ManyPasses / asked.TimeIntervalJd) : AdditionalObjectsLimit,
        };
        return (night.SkyTodayEvents(wanted), night.IsShortened);
    }

    /// <summary>Those that the registry knows, and whose place is known on that day.</summary>
    private List<(CalendarEventObject, int)>? ValidAdditionalObjects(SkyParams param)
    {
        var objects = ServiceInitializer.Instance<IObjects>();
        return AdditionalObjects?.Where(it => objects?.SkyObject(it.Object.Type, it.Object.Number) is { } known
            && known.PlaceKnown(param.Jd) == Known.Well).ToList();
    }
}
