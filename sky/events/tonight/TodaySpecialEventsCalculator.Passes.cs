namespace Ostrel.Sky.SkyCalculator;

// Who is up at night. Objects come one by one: the search for hours is the slow part, and stops when a group is full.
public sealed partial class TodaySpecialEventsCalculator
{
    /// <summary>Of the bodies that move, which take long to search for.</summary>
    private const int MostCandidates = 200;

    /// <summary>Offered when nobody asks for constellations: those that people find.</summary>
    private static readonly HashSet<int> _skyTodayEventConstellationIds =
    [
        0, 1, 2, 4, 6, 7, 8, 9, 12, 17, 18, 19, 22, 23, 28, 30, 31, 36, 37, 42, 45, 46, 59, 73, 75, 76, 79, 80, 81, 82, 86, 87,
    ];

    public List<CalendarEvent> SkyTodayPasses(DoubleRange nightSpan, double nowOrLocalNightJd, SkyTodayParams? wanted)
    {
        var search = new Search(this, nightSpan, nowOrLocalNightJd, wanted);
        var types = wanted?.SkyObjectTypes;
        var limit = wanted?.MaxPassesPerSkyObjectType is > 0 and var most ? most : int.MaxValue;
        var passes = new List<CalendarEvent>();
        IsShortened = false;

        passes.AddRange(search.Passes(Wants(SkyObjectType.Planet)
            ? search.Brightest<Data.Planet>(SkyObjectType.Planet, static it => it.ParentId == 0).Prepend(CalendarEventObject.Moon)
            : _visibleToNakedEyeMainObjects.Skip(1)));
        passes.AddRange(search.Featured(AdditionalNakedEyeObjects ?? [], AdditionalNakedEyeObjectsLimit));
        if (Wants(SkyObjectType.Satellite))
            Add(search.Brightest<Data.Satellite>(SkyObjectType.Satellite));
        if (Wants(SkyObjectType.Dwarf))
            Add(search.Brightest<Data.SkyObject>(SkyObjectType.Dwarf).Prepend(CalendarEventObject.Pluto));
        if (Wants(SkyObjectType.Comet))
            Add(search.Brightest<Data.SkyObject>(SkyObjectType.Comet));
        if (Wants(SkyObjectType.Asteroid))
            Add(search.Brightest<Data.SkyObject>(SkyObjectType.Asteroid));

        var known = TodayData.DataProvider;
        if (types == null || Wants(SkyObjectType.Constellation))
            Add(known.ConstellationIdsSortedByBrightness.Where(id => types != null || _skyTodayEventConstellationIds.Contains(id))
                .Select(static id => new CalendarEventObject(SkyObjectType.Constellation, id)));
        if (Wants(SkyObjectType.Star))
            Add(search.Fixed<Data.Star>(SkyObjectType.Star, static star => star.Magnitude));
        else if (types == null)
            Add(known.StarsIdsSortedByBrightness.Select(static id => new CalendarEventObject(SkyObjectType.Star, id)));
        if (Wants(SkyObjectType.DeepSpace))
            Add(search.Fixed<Data.DeepSpace>(SkyObjectType.DeepSpace, static it => it.Magnitude, static it => it.IsWellKnown));
        else if (types == null)
            Add(known.DsoIdsSortedByBrightness.Select(static id => new CalendarEventObject(SkyObjectType.DeepSpace, id)));
        IsShortened |= types == null && passes.Count > 0;
        return passes;

        bool Wants(SkyObjectType type) => types?.Contains(type) == true;
        void Add(IEnumerable<CalendarEventObject> group)
        {
            // One more tells whether there are any.
            var found = search.Passes(group).Take(types == null || limit == int.MaxValue ? limit : limit + 1).ToList();
            IsShortened |= found.Count > limit;
            passes.AddRange(found.Take(limit));
        }
    }

    /// <summary>When a satellite is seen next in that night.</summary>
    public DoubleRange? PassOf(CalendarEventObject satellite) => SkyTodayPeriodOfInterest().Night is not { } night ? null
        : new Search(this, night, TodayData.NowOrLocalNightJd, null).Passes([satellite]).Select(EventHere.StoredWith).FirstOrDefault()?.Hours;

    /// <summary>One request: no object comes twice.</summary>
    private sealed class Search(TodaySpecialEventsCalculator owner, DoubleRange night, double fromJd, SkyTodayParams? wanted)
    {
        private readonly Calculator _calculator = owner.Calculator;
        private readonly SatelliteSight _sight = new(owner.Calculator);
        private readonly HashSet<CalendarEventObject> _done = [];
        private readonly SkyObject? _sun = owner.Calculator.GetSkyObject(CalendarEventObject.Sun);

        private double Middle => night.Low + (night.Length / 2);

        /// <summary>Of the catalogue, those that can be placed and may be bright enough in that night.</summary>
        public IEnumerable<CalendarEventObject> Brightest<T>(SkyObjectType type, Func<T, bool>? choose = null) where T : Data.SkyObject
        {
            const float ChangeInNight = 0.5f;
            var sun = _calculator.GetSkyObject(CalendarEventObject.Sun);
            return (ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Get<T>(type) ?? []).Where(it => choose?.Invoke(it) != false)
                .Select(it => new CalendarEventObject(type, it.Id)).Select(it => (Object: it, Known: _calculator.GetSkyObject(it)))
                .Where(static it => it.Known != null)
                .Select(it => (it.Object, Magnitude: it.Known is Satellite satellite ? satellite.StdMagnitude : Magnitude(it.Known!, sun, Middle)))
                .Where(it => type == SkyObjectType.Satellite || !(it.Magnitude - ChangeInNight > wanted?.MaxMagnitude))
                .OrderBy(static it => it.Magnitude).Take(MostCandidates).Select(static it => it.Object);
        }

        /// <summary>Of what stands still between the stars, all that is bright enough: the best known first, then the brightest.</summary>
        public IEnumerable<CalendarEventObject> Fixed<T>(SkyObjectType type, Func<T, double> magnitude, Func<T, bool>? isWellKnown = null)
            where T : Data.SkyObject =>
            (ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Get<T>(type) ?? []).Where(it => !(magnitude(it) > wanted?.MaxMagnitude))
                .OrderByDescending(it => isWellKnown?.Invoke(it) == true).ThenBy(magnitude).Select(it => new CalendarEventObject(type, it.Id));

        public IEnumerable<CalendarEvent> Passes(IEnumerable<CalendarEventObject> objects)
        {
            foreach (var one in objects)
                if (TodaySpecialEventsCalculator.CheckSkyObjectTypes(one, wanted?.SkyObjectTypes) && _done.Add(one))
                    foreach (var pass in PassesOf(one))
                        yield return pass;
        }

        /// <summary>The highest rank first, then the brightest. Whoever isn't listed here may still come with its own kind.</summary>
        public List<CalendarEvent> Featured(IReadOnlyList<(CalendarEventObject Object, int Priority)> objects, int limit)
        {
            if (limit <= 0 || objects.Count == 0)
                return [];
            var sun = _calculator.GetSkyObject(CalendarEventObject.Sun);
            var passes = new List<(CalendarEvent Pass, int Priority, float Magnitude)>();

            // People may have a list of their own with thousands of satellites. The newest fly in trains, and are looked for most.
            var candidates = objects.DistinctBy(static it => it.Object)
                .Where(it => TodaySpecialEventsCalculator.CheckSkyObjectTypes(it.Object, wanted?.SkyObjectTypes) && !_done.Contains(it.Object))
                .OrderByDescending(static it => it.Priority).ThenBy(it => (_calculator.GetSkyObject(it.Object) as Satellite)?.StdMagnitude)
                .ThenByDescending(static it => it.Object.Number).ToList();
            var most = Math.Max(limit, MostCandidates);
            foreach (var (one, priority) in candidates.Take(most))
                foreach (var pass in PassesOf(one))
                    passes.Add((pass, priority, _calculator.GetSkyObject(one) is { } known
                        ? Magnitude(known, sun, (pass.StartDate + pass.EndDate) / 2) : float.MinValue));
            if (wanted?.SkyObjectTypes?.Contains(SkyObjectType.Satellite) == true)
                owner.IsShortened |= candidates.Count > most || passes.Count > limit;
            var listed = passes.OrderByDescending(static it => it.Priority).ThenBy(static it => it.Magnitude).Take(limit).Select(static it => it.Pass).ToList();
            foreach (var pass in listed)
                _done.Add(pass.Objects![0]);
            return listed;
        }

        private float Magnitude(SkyObject known, SkyObject? sun, double jd) =>
            sun == null ? float.MaxValue : known.GetMagnitude(sun, jd, _calculator.Navigator!);

        private IEnumerable<CalendarEvent> PassesOf(CalendarEventObject one)
        {
            // With elements that are out of date its times would be made up.
            if (_calculator.GetSkyObject(one) is not { } known || known.PlaceKnown(night.Low) != Known.Well || known.PlaceKnown(night.High) != Known.Well)
                yield break;
            var left = wanted?.MaxPassesPerSkyObject is > 0 and var most ? most : int.MaxValue;
            foreach (var pass in known is Satellite satellite ? SatellitePasses(satellite) : SeenHours(known))
            {
                if (!TodaySpecialEventsCalculator.CheckMagnitude(pass, wanted?.MaxMagnitude, wanted?.CalcEventMagnitude))
                    continue;
                yield return pass;
                if (--left == 0)
                    yield break;
            }
        }

        private IEnumerable<CalendarEvent> SeenHours(SkyObject known)
        {
            foreach (var hours in known.SeenHours(night, _sun!, _calculator.Navigator!))
            {
                var pass = new CalendarEvent(CalendarEventType.AboveHorizon, hours.Low, hours.High, [known.ToCalendarEventObject()!]);
                if (Shown(pass) is { } shown)
                    yield return new EventHere(pass, shown).Store();
            }
        }

        /// <summary>Minutes long, and lit for a part of them only.</summary>
        private IEnumerable<CalendarEvent> SatellitePasses(Satellite satellite)
        {
            var one = satellite.ToCalendarEventObject()!;
            foreach (var pass in _calculator.CalcPasses(one, night.Low, night.Length, satellite.LeastAltitude(), 0, true, 0, 1) ?? [])
            {
                var highest = _calculator.CalcMaxAltitudeJd(one, pass.StartDate, pass.EndDate - pass.StartDate);
                if (Shown(pass) is not { } shown || !_sight.IsSeen(one, new(pass.StartDate, pass.EndDate, highest))
                    || satellite.Lit(shown.Low, shown.High) is not { } lit || lit.High <= fromJd)
                    continue;

                // The Earth's shadow cuts its pass, and hides it from a part of the sky all the time.
                var look = satellite.HighestLit(lit.Low, lit.High, _calculator.CalcMaxAltitudeJd(one, lit.Low, lit.Length), _calculator.Navigator!);
                yield return new EventHere(pass, lit, look).Store();
            }
        }

        /// <summary>The part of a pass that is still to come, in the wanted part of the sky.</summary>
        private DoubleRange? Shown(CalendarEvent pass) =>
            (wanted?.Direction == null ? DoubleRange.CreateFromBounds(pass.StartDate, pass.EndDate) : owner.ClampByDirection(pass, null, wanted)) is { } hours
                && hours.High > fromJd ? hours : null;
    }
}
