using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>One sorting of a list, in parts that a long list can take over several frames. Each key is made once, and what is equal keeps its order.</summary>
/// <param name="items">Stay as they are.</param>
/// <param name="magnitudeParam">The moment at which the magnitude of an item counts; that of the list without it.</param>
internal sealed class ListOrder(ListSortingProvider provider, IReadOnlyList<SearchItem> items, SortingType type, SkyParams param,
    Func<SearchItem, SkyParams>? magnitudeParam = null)
{
    // What is longer or takes longer is sorted beside the frames.
    private const int LongestAtOnce = 1200;
    private const double SecondsInFrame = 0.005, SecondsAtOnce = 0.15;

    private readonly Key[] _keys = new Key[items.Count];

    // For their order by the rules of languages, which takes longer than all else, other threads serve as well.
    private readonly string[]? _names = type == SortingType.Alphabetical ? new string[items.Count] : null;
    private int _done, _settled;

    private readonly record struct Key(int Rank, SortKey? Name, double Number) : IComparable<Key>
    {
        public int CompareTo(Key other)
        {
            var order = Rank.CompareTo(other.Rank);
            if (order == 0 && Name != null)
                order = SortKey.Compare(Name, other.Name!);
            return order != 0 ? order : Number.CompareTo(other.Number);
        }
    }

    /// <summary>The order that a tab stands for, as it is kept in the states of panels: "1" by name, "2" by date, "3" by magnitude.</summary>
    /// <param name="first">That of the first tab, "0", in which a list begins.</param>
    public static SortingType Named(string? tab, SortingType first) =>
        tab switch { "1" => SortingType.Alphabetical, "2" => SortingType.Date, "3" => SortingType.Magnitude, _ => first };

    /// <summary>Main thread.</summary>
    /// <returns>The sorted items; null where <see cref="SortLater"/> has to do it, so that no frame waits.</returns>
    public List<SearchItem>? SortAtOnce() => items.Count <= LongestAtOnce && Prepare(SecondsAtOnce) ? Finish(Sort()) : null;

    /// <summary>However long it takes. Main thread.</summary>
    public List<SearchItem> SortAll()
    {
        Prepare();
        return Finish(Sort());
    }

    /// <summary>A routine that works beside the frames. Whoever stops it never hears of it again.</summary>
    public IEnumerator SortLater(Action<List<SearchItem>> ready)
    {
        while (!Prepare(SecondsInFrame))
            yield return null;
        var sorting = Task.Run(Sort);
        yield return sorting;
        while (!Settle(sorting.Result, SecondsInFrame))
            yield return null;
        ready(Finish(sorting.Result));
    }

    /// <summary>Makes keys for so many seconds. Main thread.</summary>
    /// <returns>False while some are missing.</returns>
    private bool Prepare(double seconds = double.PositiveInfinity)
    {
        var begin = Stopwatch.GetTimestamp();
        while (_done < _keys.Length)
        {
            if (_names != null)
                _names[_done] = provider.SortSearchItemAlphabetical(items[_done]) ?? "";
            else
                _keys[_done] = KeyOf(items[_done]);
            _done++;
            if (Stopwatch.GetElapsedTime(begin).TotalSeconds > seconds)
                break;
        }
        return _done == _keys.Length;
    }

    /// <summary>How many have a date or magnitude up to this one.</summary>
    public int CountUpTo(double number) => _keys.Count(key => key.Number <= number);

    /// <summary>Any thread.</summary>
    private int[] Sort()
    {
        if (_names != null)
            Parallel.For(0, _names.Length,
                i => _keys[i] = new(provider.NameRank(_names[i]), CultureInfo.InvariantCulture.CompareInfo.GetSortKey(_names[i]), 0));
        int[] order = [.. Enumerable.Range(0, _keys.Length)];

        // What is equal keeps its order.
        Array.Sort(order, (a, b) => _keys[a].CompareTo(_keys[b]) is not 0 and var difference ? difference : a.CompareTo(b));
        return order;
    }

    /// <summary>Equal names stand by their dates, which are worked out for those only. Main thread.</summary>
    private List<SearchItem> Finish(int[] order)
    {
        Settle(order);
        return [.. order.Select(i => items[i])];
    }

    /// <summary>Works out these dates for so many seconds; <see cref="Finish"/> does what is left.</summary>
    /// <returns>False while some are missing.</returns>
    private bool Settle(int[] order, double seconds = double.PositiveInfinity)
    {
        if (type != SortingType.Alphabetical)
            return true;
        var begin = Stopwatch.GetTimestamp();
        while (_settled < order.Length && Stopwatch.GetElapsedTime(begin).TotalSeconds < seconds)
        {
            var (from, to) = (_settled, _settled + 1);
            while (to < order.Length && _keys[order[to]].CompareTo(_keys[order[from]]) == 0)
                to++;
            if (to - from > 1)
            {
                var dates = order[from..to].ToDictionary(i => i, i => provider.SortSearchItemDate(items[i], param));
                order[from..to].OrderBy(i => dates[i]).ToArray().CopyTo(order, from);
            }
            _settled = to;
        }

        return _settled == order.Length;
    }

    private Key KeyOf(SearchItem item)
    {
        switch (type)
        {
            case SortingType.Date:
                return new(0, null, provider.SortSearchItemDate(item, param));
            case SortingType.Magnitude:
                return new(0, null, provider.SortSearchItemMagnitude(item, magnitudeParam?.Invoke(item) ?? param));
            case SortingType.Type:
                // For the sections, in each of which the names count.
                var (title, start) = item is EventSearchItem { CalendarEvent: { } e }
                    ? (e.Type == CalendarEventType.AboveHorizon
                        ? provider.SortSearchItemAlphabetical(item)
                        : e.Type + " " + provider.FirstObjectTitle(e), e.StartDate)
                    : (provider.SortSearchItemAlphabetical(item), 0);
                return new(0, CultureInfo.CurrentCulture.CompareInfo.GetSortKey(title ?? ""), start);
            default:
                return new(_done, null, 0);
        }
    }
}
