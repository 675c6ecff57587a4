/*
 * Lets one pick an object or event and shows its facts for a chosen place, moment and language.
 * _place, _jd and _selected hold the page's state; each button, row or link changes one of these
 * or a global setting and then calls Show, which rebuilds the calculator, the button titles and
 * both lists. OnStart must come first, since it fetches the services and makes the controls;
 * OnLayout does nothing before that.
 */
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A list of objects and events, and beside it, or below it in a narrow window, the facts of the chosen one. A link in them sets the clock.</summary>
internal sealed class FactsPage : Control
{
    private const float BarHeight = 56, ButtonGap = 8, StepWidth = 32;

    private static readonly Location[] _places =
    [
        new(1, "Greenwich", null, "Europe/London", "GB", 51.48, 0, 50), new(2, "Luxor", null, "Africa/Cairo", "EG", 25.687, 32.640, 80),
        new(3, "Sydney", null, "Australia/Sydney", "AU", -33.868, 151.207, 20),
        new(4, "Tokyo", null, "Asia/Tokyo", "JP", 35.690, 139.692, 40), new(5, "New York", null, "America/New_York", "US", 40.714, -74.006, 10),
        new(6, "Longyearbyen", null, "Arctic/Longyearbyen", "NO", 78.22, 15.65, 10),
    ];

    private static readonly (SkyObjectType, int)[] _chosen =
    [
        (SkyObjectType.Planet, BodyId.Sun), (SkyObjectType.Planet, BodyId.Moon), (SkyObjectType.Planet, BodyId.Venus), (SkyObjectType.Planet, BodyId.Mars),
        (SkyObjectType.Planet, BodyId.Jupiter), (SkyObjectType.Planet, 54), (SkyObjectType.Planet, BodyId.Pluto),
        (SkyObjectType.Star, 32349), (SkyObjectType.Star, 27989), (SkyObjectType.Star, 11767),
        (SkyObjectType.DeepSpace, 31), (SkyObjectType.DeepSpace, 42), (SkyObjectType.Constellation, 59),
        (SkyObjectType.MeteorShower, 7), (SkyObjectType.Satellite, 25544), (SkyObjectType.Satellite, 20580),
        (SkyObjectType.Asteroid, 4), (SkyObjectType.Dwarf, 1), (SkyObjectType.Comet, 1202),
    ];

    /// <summary>
    /// In the order of creation, which OnLayout follows from left to right.
    /// </summary>
    private readonly List<(string Name, Control Button)> _buttons = [];
    private FactsList? _list;
    private FactsList _facts = null!;
    private IObjects _objects = null!;
    private ISkyObjectsInfoProvider _titles = null!;
    private ICalendarDataProvider _calendar = null!;
    private Calculator _calculator = null!;
    /// <summary>
    /// A SkyObject or a CalendarEvent; Facts and IsSelected tell them apart.
    /// </summary>
    private object? _selected;
    private int _place;
    private double _jd;

    /// <summary>
    /// Looked up from the current place at each use, so it changes along with _place.
    /// </summary>
    private AstronomyTimeZoneInfo Zone => AstronomyTimeZoneInfo.FindSystemTimeZoneById(_places[_place].TimeZone!);
    private SkyParams Now => new(_jd, _places[_place], Zone);

    // By now the services are built.
    protected override void OnStart()
    {
        base.OnStart();
        (_objects, _titles, _calendar) = (ServiceInitializer.Instance<IObjects>()!,
            ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!, ServiceInitializer.Instance<ICalendarDataProvider>()!);
        // This hook is static and would outlive the page, so OnDestroy clears it.
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        (_jd, _selected) = (TimeUtils.GetNowJD(), _objects.SkyObject(SkyObjectType.Planet, BodyId.Moon));
        _list = SceneObject.AddFilling<FactsList>("list");
        _facts = SceneObject.AddFilling<FactsList>("facts");
        // Wraps around: from the last place, 5, to (5 + 1) % 6 = 0.
        AddButton("place", () => _place = (_place + 1) % _places.Length);
        AddButton("−", () => _jd -= 1);
        AddButton("date", () => _jd = TimeUtils.GetNowJD());
        AddButton("+", () => _jd += 1);
        AddButton("language", () =>
        {
            var languages = Localization.SupportedLanguages.ToList();
            // A language that isn't in the list has index -1 and leads to the first one.
            Localization.ActiveLanguage = languages[(languages.IndexOf(Localization.ActiveLanguage) + 1) % languages.Count];
        });
        // Any mode other than night_landscape leads to night_landscape.
        AddButton("night", static () =>
            Styles.Instance.CurrentModeTag = Styles.Instance.CurrentModeTag == "night_landscape" ? "normal_landscape" : "night_landscape");
        Show();
    }

    public override void OnLayout()
    {
        if (_list == null)
            return;
        var room = Size(inPoints: true);
        var isNarrow = room.X < 720;
        var left = ButtonGap;
        foreach (var (name, button) in _buttons)
        {
            // The date is the longest.
            const float Shares = 4.6f;
            // Place, language and night take one share each and the date 1.6, together 4.6; the
            // two steps have fixed widths, and six buttons have seven gaps. At 900 wide a share is
            // (900 - 64 - 56) / 4.6, about 170.
            var share = (Math.Min(room.X, 900) - (2 * StepWidth) - (7 * ButtonGap)) / Shares;
            var width = name.Length == 1 ? StepWidth : name == "date" ? 1.6f * share : share;
            (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(width, 40), new(left, 0), new(0, ButtonGap));
            left += width + ButtonGap;
        }
        // In a room of 600 x 800 the list is (800 - 56) * 0.35 = 260 high and the facts start at
        // 56 + 260 + 16 = 332; from a width of 720 on, the list is a column of 300 beside them.
        var list = isNarrow ? (Width: room.X, Height: (room.Y - BarHeight) * 0.35f) : (Width: 300, Height: room.Y - BarHeight);
        (_list.Anchor, _list.DesignSize, _list.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(list.Width, list.Height), new(0, BarHeight));
        (_facts.BorderMin, _facts.BorderMax) = (new(isNarrow ? 0 : list.Width, 0), new(0, isNarrow ? BarHeight + list.Height + (2 * ButtonGap) : BarHeight));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        SkyCoreBase.GetSimulateLightSpeed = null;
    }

    private void AddButton(string name, Action click)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", SceneObject)!;
        button.OnButtonClick = _ =>
        {
            click();
            Show();
        };
        _buttons.Add((name, button));
    }

    private void Show()
    {
        var (place, zone) = (_places[_place], Zone);
        _calendar.TimeZone = zone;
        var cache = new SkyObjectCache();
        // Made anew for the current place and zone; Facts uses it at the end of Show, so it must
        // be ready before.
        _calculator = new(cache);
        _calculator.SetLocation(place, zone, new PlanetNavigator((SolarObject)cache.Get(CalendarEventObject.Earth)!, place));
        // The night button is named after the mode it leads to, and − and + keep their own names.
        foreach (var (name, button) in _buttons)
            button.SetTitle(name switch
            {
                "place" => place.Name!,
                "date" => AstroDateFormatter.Format(new(_jd, zone), DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Short),
                "language" => CultureInfo.GetCultureInfo(Localization.ActiveLanguage.Replace('_', '-')).NativeName,
                "night" => Styles.Instance.CurrentModeTag == "night_landscape" ? "Day" : "Night",
                _ => name,
            });

        var words = new DataFormatter(_titles);
        // OfType drops the keys for which no object is found.
        var rows = _chosen.Select(key => _objects.SkyObject(key.Item1, key.Item2)).OfType<SkyObject>()
            .Select(one => new FactsList.Row(_titles.GetTitle(one) ?? "", default, () => Select(one), IsSelected(one))).ToList();
        rows.AddRange(_calendar.GetEvents(_jd, 400, startDuringPeriod: false)
            .Select(e => new FactsList.Row(words.FormatEventFullName(e), default, () => Select(e), IsSelected(e))));
        // The list keeps its place under the click, while the facts start at the top again.
        _list!.Show(rows, keepPlace: true);
        _facts.Show([.. Facts().Select(fact => new FactsList.Row(fact.Title, fact.Text, null, false, OpenLink))], keepPlace: false);
    }

    /// <summary>
    /// On plain objects == compares references only; the list asks for its events anew in each
    /// Show, so events are also compared as CalendarEvent.
    /// </summary>
    private bool IsSelected(object one) => one == _selected || (one is CalendarEvent e && _selected is CalendarEvent chosen && e == chosen);

    private void Select(object one)
    {
        _selected = one;
        Show();
    }

    private void OpenLink(SkyParams moment)
    {
        _jd = moment.Jd;
        Show();
    }

    private IEnumerable<(string Title, TimePhraseInfo Text)> Facts()
    {
        // Asks the calendar for the event again, and keeps the held one if it isn't found.
        if (_selected is CalendarEvent e)
            return EventFacts.Of(_calendar.GetEvent(e.Id) ?? e, _calculator, Now, _titles);
        var one = (SkyObject)_selected!;
        var navigator = new PlanetNavigator(_objects.Earth!, _places[_place]);
        return ObjectFacts.Of(one, _titles, Now, _objects.Sun, navigator).Concat(EventFacts.Of(one, _objects, Now, navigator));
    }
}
