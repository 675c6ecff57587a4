using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>Gives every meteor shower a lane that it keeps from its first to its last day. When there are more showers than lanes, some get none.</summary>
/// <remarks>A lane that got free is taken from the next day on; after a day without any shower, from the one after that.</remarks>
internal sealed class MeteorLanes
{
    private const int NoLane = -1;

    // The middle one first, then outwards on either side.
    private static readonly int[] _numbers = [4, 2, 6, 0, 8, 3, 5, 1, 7];

    private readonly SortedDictionary<int, List<CalendarEvent>> _days;
    private readonly Func<CalendarEvent, Meteor?> _meteorOf;
    private readonly HashSet<CalendarEvent> _unlisted = new(ReferenceEqualityComparer.Instance);
    private readonly List<CalendarEvent> _showers = [];
    private readonly List<CalendarEvent> _peaks = [];

    /// <param name="days">Showers and their peaks by the number of the day.</param>
    public MeteorLanes(SortedDictionary<int, List<CalendarEvent>> days, Func<CalendarEvent, Meteor?> meteorOf)
    {
        (_days, _meteorOf) = (days, meteorOf);
        Walk(ChooseUnlisted);
        Walk(List);
    }

    /// <summary>Peaks first, then showers; each by their lanes, and those without one last.</summary>
    public Dictionary<LocalDay, List<SortedEvent>> Sorted { get; } = [];

    private void Walk(Action<Lane[], int> visit)
    {
        var lanes = Array.ConvertAll(_numbers, static number => new Lane(number));
        int? before = null;
        foreach (var (day, events) in _days)
        {
            if (before is { } last && day - last > 1)
                foreach (var lane in lanes)
                    lane.PassEmptyDays(day - last - 1);
            before = day;
            Read(events);
            visit(lanes, day);
            foreach (var lane in lanes)
                lane.EndDay();
        }
    }

    private void Read(List<CalendarEvent> events)
    {
        _showers.Clear();
        _peaks.Clear();
        foreach (var e in events)
            (e.Type == CalendarEventType.MeteorShower ? _showers : _peaks).Add(e);
    }

    private void ChooseUnlisted(Lane[] lanes, int day)
    {
        _showers.RemoveAll(_unlisted.Contains);
        foreach (var lane in lanes)
            if (lane.Shower != null && !Has(_showers, lane.Shower))
                lane.Leave(0);
        while (lanes.Count(static lane => lane.Shower != null || lane.IsFree) < _showers.Count)
        {
            var least = _showers.Aggregate(Lesser);
            _unlisted.Add(least);
            _showers.RemoveAll(shower => ReferenceEquals(shower, least));
            Find(lanes, least)?.Leave(1);
        }

        foreach (var shower in _showers)
            if (Find(lanes, shower) == null)
                Array.Find(lanes, static lane => lane.IsFree)?.Take(shower);
    }

    private void List(Lane[] lanes, int day)
    {
        var listed = new List<SortedEvent>();
        foreach (var lane in lanes)
        {
            if (lane.Shower is not { } shower)
                continue;
            if (Has(_showers, shower))
                Add(listed, shower, lane.Number);
            else
                lane.Leave(0);
        }

        foreach (var shower in _showers)
        {
            if (_unlisted.Contains(shower))
            {
                Add(listed, shower, NoLane);
            }
            else if (Find(lanes, shower) == null && Array.Find(lanes, static lane => lane.IsFree) is { } free)
            {
                free.Take(shower);
                Add(listed, shower, free.Number);
            }
        }

        if (listed.Count > 0)
            Sorted[new(day)] = [.. listed.OrderByDescending(static one => one.CalendarEvent.Type).ThenBy(static one => (uint)one.Number)];
    }

    /// <summary>With its peak, if that falls on the day.</summary>
    private void Add(List<SortedEvent> listed, CalendarEvent shower, int lane)
    {
        listed.Add(new(shower, lane));
        foreach (var peak in _peaks)
            if (shower.Objects is [var its, ..] && peak.Objects is [var same, ..] && its == same)
                listed.Add(new(peak, lane));
    }

    /// <summary>Which of two is missed less: high ratings stand for weak showers, and one that no catalogue knows comes first.</summary>
    private CalendarEvent Lesser(CalendarEvent a, CalendarEvent b)
    {
        var (first, second) = (_meteorOf(a), _meteorOf(b));
        var order = (first?.Rating ?? int.MaxValue).CompareTo(second?.Rating ?? int.MaxValue);
        if (order == 0)
            order = (second?.Zhr ?? 0).CompareTo(first?.Zhr ?? 0);
        if (order == 0)
            order = (b.EndDate - b.StartDate).CompareTo(a.EndDate - a.StartDate);
        return order > 0 ? a : b;
    }

    private static bool Has(List<CalendarEvent> showers, CalendarEvent shower) => showers.Exists(one => ReferenceEquals(one, shower));
    private static Lane? Find(Lane[] lanes, CalendarEvent shower) => Array.Find(lanes, lane => ReferenceEquals(lane.Shower, shower));

    private sealed class Lane(int number)
    {
        private int _freeDays = 1;

        public int Number => number;
        public CalendarEvent? Shower { get; private set; }
        public bool IsFree => Shower == null && _freeDays >= 1;

        public void Take(CalendarEvent shower) => Shower = shower;
        public void Leave(int freeDays) => (Shower, _freeDays) = (null, freeDays);

        public void EndDay()
        {
            if (Shower == null)
                _freeDays++;
        }

        public void PassEmptyDays(int count)
        {
            if (Shower != null)
                Leave(count - 1);
            else
                _freeDays += count;
        }
    }
}
