namespace Ostrel.Sky.Calendar;

/// <summary>Works out Moon and light of whole pages in the background, one job of eight days at a time; the main thread only looks up.</summary>
/// <remarks>
/// The page that was asked for last goes first. When nobody waits, the worker goes on outwards from there, a year each way, so that no page is waited for.
/// Where nobody watches, waiting does no harm, and only what was asked for is worked out.
/// </remarks>
public sealed class ThreadDayInfoProvider : BaseDayInfoProvider
{
    private const int MaxCachePeriod = 8;
    private const int DaysAhead = 366;

    // Two years round the page on screen, and two round another one: some 1.5 MB.
    private const int MostKnown = 4 * DaysAhead;

    // Counts the ends of the engine: nobody waits for a job from before.
    private static volatile int _run;

    // Main thread.
    private readonly Dictionary<LocalDay, DayLight> _known = [];
    private readonly HashSet<LocalDay> _failed = [];
    private readonly Dictionary<LocalDay, List<Action<DayLight>>> _completions = [];
    private readonly Dictionary<(int Year, int Month), int> _lastAsked = [];
    private SkyParams _place;

    // Of the page on screen; null before there was one.
    private LocalDay? _center;
    private int _asked;
    private bool _processing;

    // Only the job that runs uses it.
    private readonly DayWorker _worker = new();

    // What fails for one day fails for hundreds: one line tells of each place.
    private int _toldEra = -1;

    /// <summary>Counts the resets: a job for an earlier one stops.</summary>
    private volatile int _era;

    private Task<DayEvents>? _index;
    private Task<DayEvents>? _nextIndex;
    private AstronomyTimeZoneInfo? _indexZone;

    static ThreadDayInfoProvider() => Engine.OnReset(static () => _run++);

    public override void GetMoonInfo(SkyParams param, MoonInfoCompletionHandler? completion) =>
        Prepare(param, completion == null ? null : day => completion(param, day.Moon.Summary));
    public override void GetMoonFullInfo(SkyParams param, MoonFullInfoCompletionHandler? completion) =>
        Prepare(param, completion == null ? null : day => completion(param, day.Moon));
    public override void GetVisibilityInfo(SkyParams param, VisibilityInfoCompletionHandler? completion) =>
        Prepare(param, completion == null ? null : day => completion(param, day.Visibility));

    /// <summary>Works out the month of a moment and sorts the events by the days of its zone, before anybody asks.</summary>
    public void PrepareMonth(SkyParams param)
    {
        if (!Equals(_indexZone, param.TimeZone) || (_index ?? _nextIndex) == null)
            PrepareEvents(param.TimeZone);
        if (!Engine.IsWatched)
            return;
        var date = new AstroDate(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        for (var day = 1; day <= AstroDate.DaysInMonth(date.Year, date.Month); day++)
            GetMoonInfo(new(TimeUtils.StartOfDay(date.Year, date.Month, day, date.TimeZone), param), null);
    }

    private void PrepareEvents(AstronomyTimeZoneInfo? zone)
    {
        _indexZone = zone;
        _nextIndex = Task.Run(() => BuildIndex(zone));
    }

    /// <summary>Questions about this day are answered at once.</summary>
    public bool IsKnown(LocalDay day) => _known.ContainsKey(day);

    /// <remarks>Events stay sorted: they belong to a zone, not to a place.</remarks>
    public override void Reset()
    {
        _era++;
        _known.Clear();
        _failed.Clear();
        _completions.Clear();
        _lastAsked.Clear();
        _center = null;
    }

    protected override DayEvents EventsIn(AstronomyTimeZoneInfo? zone)
    {
        if ((_index ?? _nextIndex) == null || !Equals(_indexZone, zone))
        {
            PrepareEvents(zone);
            AskForNews();
        }

        // While news are sorted in, the events known so far still answer.
        if (_nextIndex != null && (_nextIndex.IsCompleted || _index == null || !Equals(_index.Result.Zone, zone)))
            (_index, _nextIndex) = (_nextIndex, null);
        return _index!.Result;
    }

    protected override void ForgetEvents()
    {
        if ((_index ?? _nextIndex) != null)
            PrepareEvents(_indexZone);
    }

    private void Prepare(SkyParams param, Action<DayLight>? completion)
    {
        if (param.Location != _place.Location || !Equals(param.TimeZone, _place.TimeZone))
        {
            Reset();
            _place = param;
        }

        var day = LocalDay.Of(param);
        if (completion != null)
            _center = day;
        if (_known.TryGetValue(day, out var known))
        {
            completion?.Invoke(known);
        }
        else
        {
            _lastAsked[PageOf(day)] = ++_asked;
            if (!_completions.TryGetValue(day, out var waiting))
                _completions[day] = waiting = [];
            if (completion != null)
                waiting.Add(completion);
        }

        UpdateQueue();
    }

    private void UpdateQueue()
    {
        if (_processing || NextDay() is not { } first)
            return;
        var days = Enumerable.Range(0, MaxCachePeriod).Select(first.Add).Where(day => !_known.ContainsKey(day)).ToArray();
        var (place, era, run) = (_place, _era, _run);
        _processing = true;
        Task.Run(() =>
        {
            var found = new DayLight?[days.Length];
            for (var i = 0; i < days.Length && era == _era && run == _run; i++)
            {
                try
                { found[i] = _worker.Find(days[i], place); }
                catch (Exception e) { Tell(e, days[i], place, era); }
            }

            if (run == _run)
                Dispatcher.Add(() => Finish(days, found, era));
        });
    }

    private void Tell(Exception failure, LocalDay day, SkyParams place, int era)
    {
        if (_toldEra != era)
            Log.Error($"Calendar: day {day.Number} at {place.Location}, and perhaps others", failure);
        _toldEra = era;
    }

    private void Finish(LocalDay[] days, DayLight?[] found, int era)
    {
        if (era == _era)
        {
            for (var i = 0; i < days.Length; i++)
            {
                if (found[i] is { } day)
                    _known[days[i]] = day;
                else
                    _failed.Add(days[i]);
            }

            ForgetFarDays();

            // An answer may ask for more, or end it all by a reset.
            for (var i = 0; i < days.Length && era == _era; i++)
                if (_completions.Remove(days[i], out var waiting) && found[i] is { } day)
                    Answer(waiting, day, era);
        }

        _processing = false;
        UpdateQueue();
    }

    /// <summary>Whoever looks through centuries would gather all their days.</summary>
    private void ForgetFarDays()
    {
        if (_known.Count <= MostKnown || _center is not { } center)
            return;
        foreach (var day in _known.Keys)
            if (Math.Abs(day.Number - center.Number) > DaysAhead)
                _known.Remove(day);
    }

    private void Answer(List<Action<DayLight>> waiting, DayLight day, int era)
    {
        foreach (var completion in waiting)
        {
            if (era != _era)
                return;
            try
            { completion(day); }
            catch (Exception e) { Log.Error("Calendar: an answer was refused", e); }
        }
    }

    /// <summary>The first day that somebody waits for, on the page that was asked for last; else the nearest unknown one.</summary>
    private LocalDay? NextDay()
    {
        (int Asked, int Day)? best = null;
        foreach (var day in _completions.Keys)
        {
            var its = (_lastAsked[PageOf(day)], -day.Number);
            if (best == null || its.CompareTo(best.Value) > 0)
                best = its;
        }

        if (best is { } wanted)
            return new(-wanted.Day);
        for (var away = 0; Engine.IsWatched && away <= DaysAhead && _center is { } center; away++)
        {
            if (IsNew(center.Add(away)))
                return center.Add(away);
            if (IsNew(center.Add(-away)))
                return center.Add(Math.Max(1 - MaxCachePeriod - away, -DaysAhead));
        }

        return null;
    }

    private bool IsNew(LocalDay day) => !_known.ContainsKey(day) && !_failed.Contains(day);

    private static (int Year, int Month) PageOf(LocalDay day)
    {
        var date = new AstroDate(day.Start(null), AstronomyTimeZoneInfo.Utc);
        return (date.Year, date.Month);
    }
}
