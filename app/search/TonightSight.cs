using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Which of the things that were found are up in the night that is under way or comes next, or go on then.</summary>
internal sealed class TonightSight
{
    private const double Hour = 1 / 24.0;

    // Nobody reads farther in a list of thousands, and the next letter has to be answered at once.
    private const int MostLooks = 150;

    private readonly SkyParams _now;
    private readonly IObjects _objects;
    private readonly SkyObject? _sun;
    private readonly INavigator _navigator;
    private readonly double _night, _end;
    private readonly List<double> _darkHours = [];

    // Of those whose rows were shown.
    private readonly Dictionary<SkyObject, DoubleRange> _hours = [];
    private readonly BackgroundWorkQueue _passSeeker = new();
    private TodaySpecialEventsCalculator? _passes;

    /// <param name="now">The night that is under way then, or comes next.</param>
    /// <param name="objects">Has the Sun.</param>
    /// <param name="navigator">Of the observer.</param>
    /// <param name="isOfMoment">Only its first dark moment counts.</param>
    public TonightSight(SkyParams now, IObjects objects, INavigator navigator, bool isOfMoment)
    {
        _now = now;
        _objects = objects;
        _sun = objects.Sun;
        _navigator = navigator;
        _end = now.Jd + 1;
        IsOfMoment = isOfMoment;
        if (_sun == null || now.TimeZone is not { } zone)
            return;
        _night = LocalNight.Of(now.Jd, zone, _sun, navigator);
        _end = LocalNight.End(_night, zone, _sun, navigator);
        for (var jd = now.Jd; jd < _end && !(isOfMoment && _darkHours.Count > 0); jd += Hour)
            if (_sun.DepthBelowHorizon(jd, navigator) > 0)
                _darkHours.Add(jd);
    }

    public bool IsOfMoment { get; }

    /// <summary>The next hours of that night in which something is seen, as Tonight tells them; from 0 to 0 for none.</summary>
    /// <param name="one">What is looked for.</param>
    /// <param name="passFound">Told when there is another answer: the passes of a satellite take longer than a frame has.</param>
    public DoubleRange HoursOf(SkyObject one, Action? passFound = null)
    {
        if (_hours.TryGetValue(one, out var known))
            return known;
        if (_night > 0 && Satellite.Of(one)?.ToCalendarEventObject() is { } satellite)
            _passSeeker.EnqueueWork(() =>
            {
                _passes ??= TodayDataHelper.CreateTodayData(new(_night, _now)) is { } data ? new(data) : null;
                if (_passes?.PassOf(satellite) is { } pass)
                    Dispatcher.Add(() =>
                    {
                        _hours[one] = pass;
                        passFound?.Invoke();
                    });
            });
        return _hours[one] = _night == 0 || Satellite.Of(one) != null || (one is Meteor shower && (shower.IsByDay || !IsActive(shower)))
            || one.PlaceKnown(_now.Jd) != Known.Well || Magnitude(one).IsTooFaint() ? default
                : one.SeenHours(new(_night + LocalNight.Noon, 1), _sun!, _navigator).FirstOrDefault(hours => hours.High > _now.Jd);
    }

    /// <summary>Puts what isn't up or doesn't go on that night behind all else. Of hundreds of comets few are seen: the brightest stand first.</summary>
    /// <returns>How many at the top are up and of the kind of the first one: behind the planets there are minor ones.</returns>
    public int PutFirst(List<SearchItem> found)
    {
        var small = found.TakeWhile(static item => item is ObjectSearchItem { SkyObject: SmallSolarObject }).ToList();
        found.RemoveRange(0, small.Count);
        found.InsertRange(0, small.OrderBy(item => Magnitude(((ObjectSearchItem)item).SkyObject)));
        var looks = 0;
        var others = found.FindAll(item => item.When is var (start, end) ? start >= _end || end <= _now.Jd || !IsUp(item)
            : (item is ObjectSearchItem { SkyObject: SmallSolarObject one } && Magnitude(one).IsTooFaint()) || (looks++ < MostLooks && !IsUp(item)));
        found.RemoveAll(others.ToHashSet().Contains);
        found.AddRange(others);
        return found.Take(found.Count - others.Count).TakeWhile(item => Kind(item) == Kind(found[0])).Count();

        static SkyObjectType? Kind(SearchItem item) => (item as ObjectSearchItem)?.SkyObject.Type;
    }

    private bool IsUp(SearchItem item) => item switch
    {
        ObjectSearchItem { SkyObject: Satellite or SatelliteGroup } => true,
        ObjectSearchItem { SkyObject: Meteor shower } => IsActive(shower) && IsSeen(shower),
        EventSearchItem { CalendarEvent.Objects: [var part, ..] } when part.GetSkyObject(_objects) is Meteor shower => IsSeen(shower),
        ObjectSearchItem { SkyObject: var one } => IsUp(one),
        _ => true,
    };

    private bool IsActive(Meteor shower) =>
        shower.UsualDays(_now.Jd, _now.TimeZone!) is var days && days.Low < _end && _now.Jd < days.High + 1;

    private float Magnitude(SkyObject one) => _sun == null ? 0 : one.GetMagnitude(_sun, _now.Jd, _navigator);

    private bool IsSeen(Meteor shower) => !shower.IsByDay && IsUp(shower);

    private bool IsUp(SkyObject one)
    {
        if (_sun is not { } sun)
            return true;
        if (one is SolarObject && Magnitude(one).IsTooFaint())
            return false;
        SkyObject[] its = [one];

        // Venus and Mercury may be seen for less than an hour, between two looks.
        return _darkHours.Exists(jd => one.GetCorrectedAltitude(jd, _navigator) >= one.LeastAltitude() && its.SeenNow(sun, jd, _navigator) > 0)
            || (!IsOfMoment && one is PlanetSolarObject { IsMoon: false } && HoursOf(one).High > 0);
    }
}
