using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Notifications;

// Works the passes out: for the patterns that need it, from the day of the last full calculation on.
public sealed partial class SkyObjectAutoNotificationProvider
{
    // What a frame has for texts.
    private const double MillisecondsForTexts = 1;

    // The last full calculation.
    private double _jd;

    // By pattern: the elements from which its passes were worked out. Those of a satellite age within days.
    private readonly Dictionary<int, string> _elements = [];

    /// <summary>Null while the object or its place is unknown, so that nothing can be worked out.</summary>
    private static string? ElementsOf(Notification template) => template.ConnectedObject switch
    {
        null => null,
        SatelliteGroup group => ElementsOf(group.Leader),
        Satellite satellite => ElementsOf(satellite),
        var its when its.PlaceKnown(TimeUtils.GetNowJD()) != Known.Well => null,
        _ => "",
    };

    private static string ElementsOf(Satellite its) => string.Create(CultureInfo.InvariantCulture, $"{its.EpochJd} {its.MinJd} {its.MaxJd}");

    private bool HasOtherElements(Notification template) => ElementsOf(template) is { } its && its != _elements.GetValueOrDefault(template.Id);

    /// <param name="wanted">The patterns as they shall be from then on.</param>
    /// <param name="isDone">Told whether anything was worked out or deleted.</param>
    private void Recalculate(List<Notification> wanted, Action<bool> isDone)
    {
        List<Notification> templates = [.. wanted];
        var (now, here) = (TimeUtils.GetNowJD(), LocationManager.Instance?.CurrentLocation);

        // Passes that were worked out while the clock ran ahead lie behind a gap.
        var isFull = _jd <= 0 || now < _jd || now >= _jd + (Period() / 2);
        var (kept, old) = (new List<(Notification, List<LocalNotification>)>(), new List<Notification>());
        for (var i = 0; i < templates.Count; i++)
        {
            var template = templates[i];
            var isMoved = here is not null && template.Location?.Kind == Location.Type.GPS && !LocationHelper.AreNear(template.Location, here);
            if (isMoved)
                templates[i] = template = template.At(new(template.Param.Jd, here, LocationProvider.LocationTimeZone(here!)));
            var known = ActualNotifications.Find(its => its.Template.Id == template.Id);
            var isNew = known.Template == null || known.Template.AlertTime != template.AlertTime || known.Template.Name != template.Name;
            if (ElementsOf(template) == null)
                kept.Add((template, known.Notifications ?? []));
            else if (isFull || isMoved || isNew || HasOtherElements(template))
                old.Add(template);
            else
                kept.Add((template, known.Notifications));
        }

        var isAnyDeleted = false;
        if (old.Count == 0)
        {
            isAnyDeleted = DeleteOther(templates);
            Take([]);
            return;
        }

        var (from, elements) = (isFull ? now : _jd, old.ConvertAll(ElementsOf));
        CallOnWorkThread(() =>
        {
            isAnyDeleted = DeleteOther(templates);
            return FindPasses(old, from, now);
        }, passes =>
        {
            if (passes == null)
                isDone(false);
            else
                Dispatcher.Add(Write(passes));
        });

        IEnumerator Write(List<List<double>> passes)
        {
            var made = new List<(Notification, List<LocalNotification>)>();
            var begin = Stopwatch.GetTimestamp();
            for (var i = 0; i < old.Count; i++)
            {
                var messages = new List<LocalNotification>();
                foreach (var jd in passes[i])
                {
                    var reminder = old[i].At(new(jd, old[i].Param));
                    reminder.Id = 0;
                    if (reminder.FireDate is { } fireDate)
                        messages.Add(reminder.Local(fireDate));
                    if (Stopwatch.GetElapsedTime(begin).TotalMilliseconds < MillisecondsForTexts)
                        continue;
                    yield return null;
                    begin = Stopwatch.GetTimestamp();
                }

                made.Add((old[i], messages));
                _elements[old[i].Id] = elements[i]!;
            }

            CallOnWorkThread(() => SavePasses(made), _ => Take(made));
        }

        void Take(List<(Notification, List<LocalNotification>)> made)
        {
            var isChanged = made.Count > 0 || isAnyDeleted || !templates.SequenceEqual(TemplateNotifications, ReferenceEqualityComparer.Instance);
            if (isChanged)
            {
                (ActualNotifications, TemplateNotifications) = ([.. kept, .. made], templates);
                SaveTemplates(ReferenceEquals(Newest, wanted) ? templates : Newest);
            }

            if (isFull)
                SaveJd(now);
            if (made.Count == 0)
                isDone(isAnyDeleted);
            else
                Dispatcher.Add(() => isDone(true));
        }
    }

    private double Period()
    {
        if (TemplateNotifications.Count == 0)
            return 0;
        return DefaultJdPeriod > Satellite.ValidTimeInterval && TemplateNotifications.Exists(its => its.ConnectedObject is ISatelliteValidInterval)
            ? Satellite.ValidTimeInterval : DefaultJdPeriod;
    }

    /// <summary>When each comes into view in its visible passes. On a worker, with objects of its own.</summary>
    private List<List<double>> FindPasses(List<Notification> templates, double from, double now)
    {
        var cache = new SkyObjectCache();
        var (sun, earth) = (cache.Get(CalendarEventObject.Sun), cache.Get(CalendarEventObject.Earth) as SolarObject);
        return templates.ConvertAll(template =>
        {
            if (earth == null || template.ObjectKey is not { } key || cache.Get(key) is not { } its || template.Location is not { } place)
                return [];
            var to = its is ISatelliteValidInterval and SolarObject satellite ? satellite.MaxInterval(now) : from + DefaultJdPeriod;
            if (to <= from)
                return [];
            var passes = Factory.GetProvider(its, new Navigator(new Observer(earth, place)), sun);

            // Without a rise it was up before.
            return passes.VisibleAppearances(int.MaxValue, from, to, template.Param.TimeZone ?? AstronomyTimeZoneInfo.Utc)
                .Where(static pass => pass.Rise > 0).Select(passes.ComesIntoView).ToList();
        });
    }

    /// <param name="step">What fails in it costs a log line.</param>
    /// <param name="answer">On the main thread; null after a failure.</param>
    private void CallOnWorkThread<T>(Func<T> step, Action<T?> answer) where T : class => ModestWork.Start("passes", () =>
    {
        T? result = null;
        try
        {
            result = step();
        }
        catch (Exception e)
        {
            Log.Error($"SkyObjectAutoNotificationProvider.CallOnWorkThread: Exception: {e.Message}\n{e.StackTrace}");
        }

        // What comes after its end belongs to nobody: who came after it has saved its own by now.
        Dispatcher.Add(() =>
        {
            if (!_isDisposed)
                answer(result);
        });
    });
}
