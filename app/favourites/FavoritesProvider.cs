using System.Collections;
using System.Diagnostics;
using Ostrel.NoctovaPro.Initializers;
using Ostrel.NoctovaPro.Search;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Keeps the favourites, in memory and in a file of the user.</summary>
/// <remarks>
/// Belongs to the main thread. What can't be found right now, since the calendar lacks it or the server doesn't answer, stays in the file and comes back later.
/// </remarks>
public sealed class FavoritesProvider : IFavoritesProvider, IDisposable
{
    private const int MaxCountElements = 200;
    private const double SecondsInAFrame = 0.004;
    private const string FileName = "FavoritesObjects.json";

    private readonly IObjects _objects = ServiceInitializer.Instance<IObjects>()!;
    private readonly ICalendarDataProvider? _calendar = ServiceInitializer.Instance<ICalendarDataProvider>();
    private readonly IServerObjectsProvider? _server = ServiceInitializer.Instance<IServerObjectsProvider>();
    private readonly IFavoritesAggregator? _aggregator = ServiceInitializer.Instance<IFavoritesAggregator>();
    private readonly JsonUserFile<FavoriteKeys> _file = Store(Paths.PersistentDataPath);
    private readonly OrderedDictionary<(SkyObjectType, int), SkyObject> _skyObjects = [];
    private readonly OrderedDictionary<string, CalendarEvent> _events = [];

    // What the file still has to learn.
    private readonly List<Action<FavoriteKeys>> _changes = [];

    // With the next change what the server doesn't know leaves it, and what has another number by now gets that.
    private readonly List<Action<FavoriteKeys>> _outdated = [];

    private IEnumerator? _finding;

    public FavoritesProvider()
    {
        _calendar?.CalendarDataUpdated += OnCalendarDataUpdated;
        Load();
        _aggregator?.FavoriteState(_events.Count, _skyObjects.Count);
    }

    public event Action<SkyObject>? SkyObjectRemoved;
    public event Action<CalendarEvent>? CalendarEventRemoved;

    // Registry and calendar may have a newer one by now.
    public List<SkyObject> SkyObjects => [.. _skyObjects.Values.Select(one => _objects.SkyObject(one.Type, one.Id) ?? one)];
    public List<CalendarEvent> Events => [.. _events.Select(one => _calendar?.GetEvent(one.Key) ?? one.Value)];

    public void Add(SkyObject? obj, INavigationPanel? panel, NavigationSource source)
    {
        if (IsFull() || obj == null || !_skyObjects.TryAdd((obj.Type, obj.Id), obj))
            return;
        _aggregator?.FavoriteAdd(obj, panel, source);
        Save(keys => keys.Objects.Add((obj.Type, obj.Id)));
    }

    /// <summary>An event without a number was computed for one place and moment: nobody could find it again.</summary>
    public void Add(CalendarEvent? e, INavigationPanel? panel, NavigationSource source)
    {
        if (e?.Type == CalendarEventType.AboveHorizon)
        {
            Add(e.ObjectToSelect(_objects), panel, source);
            return;
        }
        if (IsFull() || e?.Id is not { } id || !_events.TryAdd(id, e))
            return;
        _aggregator?.FavoriteAdd(e, panel, source);
        Save(keys => keys.Events.Add(id));
    }

    public void Remove(SkyObject? obj, INavigationPanel? panel, NavigationSource source)
    {
        if (obj == null || !_skyObjects.Remove((obj.Type, obj.Id)))
            return;
        SkyObjectRemoved?.Invoke(obj);
        _aggregator?.FavoriteRemove(obj, panel, source);
        Save(keys => keys.Objects.Remove((obj.Type, obj.Id)));
    }

    public void Remove(CalendarEvent? e, INavigationPanel? panel, NavigationSource source)
    {
        if (e?.Type == CalendarEventType.AboveHorizon)
        {
            Remove(e.ObjectToSelect(_objects), panel, source);
            return;
        }
        if (e?.Id is not { } id || !_events.Remove(id))
            return;
        _aggregator?.FavoriteRemove(e, panel, source);
        CalendarEventRemoved?.Invoke(e);
        Save(keys => keys.Events.Remove(id));
    }

    public bool Contains(SkyObject? skyObject) => skyObject != null && _skyObjects.ContainsKey((skyObject.Type, skyObject.Id));

    /// <summary>One above the horizon stands for its object.</summary>
    public bool Contains(CalendarEvent? e) =>
        e?.Type == CalendarEventType.AboveHorizon ? Contains(e.ObjectToSelect(_objects)) : e?.Id != null && _events.ContainsKey(e.Id);

    public void Dispose()
    {
        _calendar?.CalendarDataUpdated -= OnCalendarDataUpdated;
        if (_changes.Count > 0)
            Save();
    }

    private static JsonUserFile<FavoriteKeys> Store(string folder) => new(Path.Combine(folder, FileName), FavoriteKeys.Read, FavoriteKeys.Write);

    private void OnCalendarDataUpdated(object sender, bool success, bool notModified)
    {
        if (success && !notModified)
            Load();
    }

    private void Load()
    {
        if ((_file.Read() ?? TakeOldFile()) is { } keys)
            Take(keys);
        else
            Request([]);
    }

    /// <summary>Earlier versions kept it among the files that may be lost.</summary>
    private FavoriteKeys? TakeOldFile()
    {
        if (_skyObjects.Count + _events.Count > 0 || Store(Paths.TemporaryCachePath).Read() is not { } old)
            return null;
        if (_file.Change(now => now ?? old))
            Utils.DeleteFileSafe(Path.Combine(Paths.TemporaryCachePath, FileName));
        return old;
    }

    private void Take(FavoriteKeys keys)
    {
        // What wasn't saved yet still counts.
        foreach (var change in _changes)
            change(keys);
        _outdated.Clear();
        _skyObjects.Clear();
        _events.Clear();
        // A usual list is there at once; another reading may begin before a long one is.
        var finding = _finding = Find(keys);
        if (finding.MoveNext())
            Dispatcher.Add(Continue());

        IEnumerator Continue()
        {
            while (finding == _finding && finding.MoveNext())
                yield return null;
        }
    }

    /// <summary>In portions, for a file may list more than a frame has time for.</summary>
    private IEnumerator Find(FavoriteKeys keys)
    {
        var (count, frame, begin) = (0, -1, 0L);
        var missing = new List<(SkyObjectType Type, int Id)>();
        foreach (var key in keys.Objects)
        {
            if (_objects.SkyObject(key.Type, key.Id) is { } found)
                _skyObjects[key] = found;
            else if (Enum.IsDefined(key.Type))
                missing.Add(key);
            if (IsFrameFull())
                yield return null;
        }

        Request(missing);
        var (isCalendarThere, unknown) = (keys.Events.Count > 0 && _calendar?.GetEvents().Count > 0, new List<string>());
        foreach (var id in keys.Events)
        {
            if (_calendar?.GetEvent(id) is { Id: { } now } found)
            {
                _events[now] = found;
                if (now != id)
                    _outdated.Add(it => Rename(it.Events, id, now));
            }
            else if (isCalendarThere)
                unknown.Add(id);
            if (IsFrameFull())
                yield return null;
        }

        // A newer version may know them.
        if (unknown.Count > 0)
            Log.Error($"FavoritesProvider: the calendar has no event {unknown[0]}, and {unknown.Count - 1} more of the favourites");

        bool IsFrameFull()
        {
            if (frame != Clock.Frame)
                (frame, begin) = (Clock.Frame, Stopwatch.GetTimestamp());
            return ++count > MaxCountElements && Stopwatch.GetElapsedTime(begin).TotalSeconds > SecondsInAFrame;
        }
    }

    /// <summary>The calendar still finds some events by the number that they had in an earlier version.</summary>
    private static void Rename(HashSet<string> events, string before, string now)
    {
        if (events.Remove(before))
            events.Add(now);
    }

    /// <param name="missing">The registry lacks them.</param>
    private void Request(List<(SkyObjectType Type, int Id)> missing) =>
        _server?.RequestObjects(ServerObjectsProviderInitializer.FavoriteObjectsTag, new(missing, objects =>
        {
            foreach (var one in objects)
                _skyObjects[(one.Type, one.Id)] = one;
            foreach (var gone in missing.Where(key => !_skyObjects.ContainsKey(key)))
                _outdated.Add(keys => keys.Objects.Remove(gone));
        }));

    private bool IsFull()
    {
        if (_skyObjects.Count + _events.Count < MaxCountElements)
            return false;
        ServiceInitializer.Instance<IFavoritesAlertController>()?.MaxNumberOfFavorites(MaxCountElements);
        return true;
    }

    /// <summary>Tells the file only what has changed: it may hold more than is known here.</summary>
    private void Save(Action<FavoriteKeys> change)
    {
        _changes.Add(change);
        Save();
    }

    /// <summary>What fails is tried again with the next change, or at the end.</summary>
    private void Save()
    {
        var isSaved = _file.Change(keys =>
        {
            if (keys == null)
            {
                keys = new();
                keys.Objects.UnionWith(_skyObjects.Keys);
                keys.Events.UnionWith(_events.Keys);
            }
            foreach (var one in _outdated.Concat(_changes))
                one(keys);
            return keys;
        });
        if (!isSaved)
            return;
        _outdated.Clear();
        _changes.Clear();
    }
}
