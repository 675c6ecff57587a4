/*
 * Works out when the object is up, either ahead of time on a worker thread or directly when asked.
 * Prepare starts the work and keeps its task with the moment it was made for; VisibleAppearances
 * and AllAppearances use that result if it is finished and for the same moment, and otherwise
 * compute their own.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

// When the object is up. A month of passes, and what is seen of each event, take longer than a frame has.
public sealed partial class ObjectInfoProvider
{
    /// <summary>
    /// Only the latest request is kept; its result holds for exactly this From.
    /// </summary>
    private (SkyParams From, Task<Passes?> Work)? _prepared;

    /// <summary>
    /// Never waits: null while the work is running, when it gave nothing, or when another moment is
    /// asked for.
    /// </summary>
    private Passes? Prepared(SkyParams from) =>
        _prepared is { Work.IsCompletedSuccessfully: true } its && its.From == from ? its.Work.Result : null;

    public Task Prepare(SkyParams from, int events)
    {
        // The same moment gets the same task, even if it asks for another number of events.
        if (_prepared is { } last && last.From == from)
            return last.Work;

        // Objects and an observer of its own, so that the sky on the screen doesn't tremble.
        var (key, period) = ((CurrentObject.Type, CurrentObject.Id), ValidPeriod(from.Jd));
        var place = new SkyParams(from.Jd, _place.CurrentLocation, _place.TimeZone);
        // Taken before Task.Run, because the calendar and the present place belong to the main
        // thread.
        var coming = Coming(from.Jd);
        var work = Task.Run(() =>
        {
            try
            {
                return Find();
            }
            catch (Exception e)
            {
                // Whoever asks then works it out in the frame.
                Log.Error($"The passes and events of {key} can't be worked out beside the frames", e);
                return null;
            }
        });
        _prepared = (from, work);
        return work;

        Passes? Find()
        {
            var cache = new SkyObjectCache();
            if (TodayDataHelper.CloneNavigator(place, cache) is not { } navigator)
                return null;
            var calculator = new Calculator(cache);
            calculator.SetLocation(place.Location, place.TimeZone, navigator);
            // Stops after so many events that are seen and not yet over: with 2 the counter goes
            // to 1, then to 0 and ends the loop. With 0 or less the first one ends it.
            foreach (var e in coming)
                if (EventsHere.Of(e, calculator) is { IsSeen: true } here && here.Over >= from.Jd && --events <= 0)
                    break;
            if (cache.Get(key) is not { } its || period is not var (begin, end))
                return null;
            var passes = Factory.GetProvider(its, navigator, cache.Get(CalendarEventObject.Sun));
            return new(passes.AllAppearances(int.MaxValue, begin, end, Zone(from)), passes.VisibleAppearances(int.MaxValue, begin, end, Zone(from)));
        }
    }

    public Appearance[] VisibleAppearances(SkyParams fromParam) => Prepared(fromParam)?.Visible ?? (ValidPeriod(fromParam.Jd) is var (from, to)
        ? _appearancesProvider.VisibleAppearances(int.MaxValue, from, to, Zone(fromParam))
        : []);

    public Appearance[] AllAppearances(SkyParams fromParam) => Prepared(fromParam)?.All ?? (ValidPeriod(fromParam.Jd) is var (from, to)
        ? _appearancesProvider.AllAppearances(int.MaxValue, from, to, Zone(fromParam))
        : []);

    private sealed record Passes(Appearance[] All, Appearance[] Visible);
}
