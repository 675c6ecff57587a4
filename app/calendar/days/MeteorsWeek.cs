using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The meteor showers of one week of a page: how high the lane of each lies, and where the names stand. Its days share it.</summary>
/// <remarks>Every bar has its room. What is left goes to names, the greatest showers first, so that letters and bars never meet.</remarks>
/// <param name="describe">The name of a shower, and its meteors an hour.</param>
public sealed class MeteorsWeek(Func<CalendarEvent, (string Name, int Zhr)> describe)
{
    /// <summary>Points between a name and what is beside it, and from a bar to the edge of its peak's mark.</summary>
    public const float Margin = 4, PeakReach = 2;

    // Points. Letters reach so far above and below the middle of their bar, and so much of it is left beside them at least.
    private const float LettersAbove = 7, LettersBelow = 7, LeastBar = 12;

    /// <summary>Points between bars: the least, and what is added at most where there are few.</summary>
    private const float Gap = 1, LargestSpace = 8;

    private const float Thickest = 4, ThickShare = 1 / 15f;

    private readonly List<Shower> _showers = [];
    private readonly SortedDictionary<int, Lane> _lanes = [];
    private (float, float) _placedFor;

    /// <summary>Of all bars, in points.</summary>
    public float Thickness { get; private set; }

    /// <summary>Takes the next day in: the places are days from the left edge of the page.</summary>
    public void Add(CalendarEvent shower, int lane, float from, float to)
    {
        _lanes.TryAdd(lane, new());
        if (_showers.Find(its => its.Event == shower) is not { } its)
            _showers.Add(its = new(shower, lane, from, describe(shower)));
        its.To = to;
    }

    /// <summary>Of the shower that was last added to the lane.</summary>
    public void AddPeak(int lane, int column)
    {
        if (_showers.FindLast(its => its.Lane == lane) is { } shower)
            shower.Peak = column;
    }

    /// <summary>The middle of the bar, in points below the upper edge.</summary>
    public float Middle(int lane) => _lanes[lane].Middle;

    /// <summary>The names of a lane, and where they begin and end, in points from the left edge of the page.</summary>
    public IEnumerable<(string Name, float Left, float Right)> NamesOf(int lane)
    {
        foreach (var shower in _showers)
            if (shower.IsNamed && shower.Lane == lane)
                yield return (shower.Name, shower.Left, shower.Left + shower.Width);
    }

    /// <summary>Once for all days of a size.</summary>
    /// <param name="day">Points from one day to the next.</param>
    /// <param name="height">Points that there are for all lanes.</param>
    /// <param name="widthOf">Of a name.</param>
    public void Place(float day, float height, Func<string, float> widthOf)
    {
        if (_placedFor == (day, height))
            return;
        _placedFor = (day, height);
        foreach (var shower in _showers)
            (shower.IsNamed, shower.Width) = (false, widthOf(shower.Name));
        var named = _showers.Where(shower => FindRoom(shower, day)).OrderByDescending(static shower => shower.Zhr).ToList();

        // In low days bars get thin before the greatest shower loses its name.
        var free = 0f;
        for (Thickness = Math.Clamp(MathF.Round(height * ThickShare), 1, Thickest); ; Thickness--)
        {
            free = height - PlaceBars();
            if (Thickness <= 1 || free >= (named is [var greatest, ..] ? _lanes[greatest.Lane].LacksForName : 0))
                break;
        }

        foreach (var shower in named)
        {
            var (lane, lacks) = (_lanes[shower.Lane], _lanes[shower.Lane].LacksForName);
            shower.IsNamed = lacks <= free;
            if (!shower.IsNamed)
                continue;
            free -= lacks;
            lane.Widen(LettersAbove, LettersBelow);
        }

        Spread(free);
    }

    /// <summary>A name begins with its bar or, where a peak comes too soon, on the day after that.</summary>
    private static bool FindRoom(Shower shower, float day)
    {
        Span<(float From, float To)> pieces = shower.Peak is { } peak ? [(shower.From, peak + 0.5f), (peak + 1, shower.To)] : [(shower.From, shower.To)];
        foreach (var (from, to) in pieces)
        {
            // A bar that begins in the middle of a day has nothing before it.
            shower.Left = (from * day) + (from == MathF.Floor(from) ? Margin : 0);
            if (shower.Left + shower.Width + Margin + LeastBar <= to * day)
                return true;
        }

        return false;
    }

    /// <summary>Without names. Points that they take.</summary>
    private float PlaceBars()
    {
        foreach (var lane in _lanes.Values)
            (lane.Above, lane.Below) = ((Thickness + Gap) / 2, (Thickness + Gap) / 2);

        // The mark of a peak needs more. On thin bars it may lie over its neighbours.
        var reach = Thickness < Thickest ? 0 : PeakReach;
        foreach (var shower in _showers)
            if (shower.Peak != null)
                _lanes[shower.Lane].Widen(((Thickness + Gap) / 2) + reach, ((Thickness + Gap) / 2) + reach);
        return _lanes.Values.Sum(static lane => lane.Above + lane.Below);
    }

    /// <summary>Lanes stand in their order and in the middle together.</summary>
    private void Spread(float free)
    {
        var space = Math.Min(free / _lanes.Count, LargestSpace);
        var top = (free - (space * _lanes.Count)) / 2;
        foreach (var lane in _lanes.Values)
        {
            lane.Middle = top + (space / 2) + lane.Above;
            top += space + lane.Above + lane.Below;
        }
    }

    private sealed class Shower(CalendarEvent its, int lane, float from, (string Name, int Zhr) description)
    {
        public CalendarEvent Event => its;
        public int Lane => lane;
        public string Name => description.Name;
        public int Zhr => description.Zhr;

        // In days.
        public float From => from;
        public float To { get; set; }
        public int? Peak { get; set; }

        // Of its name, in points.
        public float Left { get; set; }
        public float Width { get; set; }
        public bool IsNamed { get; set; }
    }

    /// <summary>How far from the middle of its bars a lane reaches, in points.</summary>
    private sealed class Lane
    {
        public float Above { get; set; }
        public float Below { get; set; }
        public float Middle { get; set; }
        public float LacksForName => Math.Max(0, LettersAbove - Above) + Math.Max(0, LettersBelow - Below);

        public void Widen(float above, float below) => (Above, Below) = (Math.Max(Above, above), Math.Max(Below, below));
    }
}
