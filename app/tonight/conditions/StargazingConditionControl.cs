/*
 * Shows one day at a time on two pages, its stargazing condition and its weather by the hour, both
 * asked from a provider that may also report later. Nothing is filled until Init has connected the
 * provider, set the card's height and called Fill. From then on a chosen day, a passed hour,
 * midnight, a changed temperature unit or a report of the provider leads back to FillStargazing or
 * FillWeather, which ask the provider anew. What they ask for follows from _param, _day and, for
 * the weather, the clock.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Service;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The card that rates a night, and tells its weather where somebody knows it. For several days it has a tab for each.</summary>
public sealed class StargazingConditionControl : Control
{
    /// <summary>Names of the pages.</summary>
    public const string StargazingCheckBox = "Stargazing";
    public const string WeatherCheckBox = "Weather";

    private const int HourStep = 1;

    private IObservingConditionProvider? _provider;
    private IUpdateManager? _updates;
    private BoolState? _isFahrenheit;
    private SkyParams _param;
    private double _weatherTimeInterval;
    /// <summary>
    /// Infinity keeps OnUpdate still until the first Fill has set a real midnight.
    /// </summary>
    private double _nextMidnight = double.PositiveInfinity;
    private int _day;
    private float _width;
    private string _page = StargazingCheckBox;
    /// <summary>
    /// Set when the provider reports a failure for what is shown; Retry asks again once the network
    /// is back, and clears it.
    /// </summary>
    private bool _stargazingUpdateNeeded;
    private bool _weatherUpdateNeeded;

    public event Action<string>? PageTabClicked;

    // From the template.
    public SpriteText Title { get; set; } = null!;

    /// <summary>In place of the title when there is weather.</summary>
    public AnimatedTabControl PageTabControl { get; set; } = null!;

    /// <summary>One for each day.</summary>
    public AnimatedTabControl DateArrayTabControl { get; set; } = null!;

    /// <summary>Holds the pages, below the tabs.</summary>
    public Control Pages { get; set; } = null!;
    public StargazingPage StargazingPage { get; set; } = null!;
    public WeatherPage WeatherPage { get; set; } = null!;

    /// <summary>Points of its pages, of a row of tabs, and between these.</summary>
    public float PageHeight { get; set; }
    public float TabHeight { get; set; }
    public float Margin { get; set; }

    /// <summary>The local midnight of the day that is shown.</summary>
    private SkyParams RequestParams
    {
        // Goes from midnight to midnight instead of adding 24 hours, as a day with a clock change
        // can have 23 or 25. The provider's reports are compared with the result, so the same day
        // has to give the same value.
        get
        {
            var day = TimeUtils.StartOfDay(_param.Jd, Zone);
            for (var i = 0; i < _day; i++)
                day = TimeUtils.StartOfNextDay(day, Zone);
            return new(day, _param);
        }
    }

    /// <summary>After midnight the night is still that of yesterday, but its weather is over.</summary>
    private SkyParams WeatherParams
    {
        // With 36 hours of weather, the next midnight takes over from 0:00 until noon of the
        // following day; before and after that the night's own start counts. With 24 hours and an
        // ordinary day that span is empty, and nothing switches.
        get
        {
            var (night, now) = (RequestParams, TimeUtils.GetNowJD());
            var next = TimeUtils.StartOfNextDay(night.Jd, Zone);
            return now >= next && now < night.Jd + (_weatherTimeInterval / 24) ? new(next, night) : night;
        }
    }

    private AstronomyTimeZoneInfo Zone => _param.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    /// <param name="weatherTimeInterval">Hours of weather from the day's start on.</param>
    public void Init(IObservingConditionProvider? provider, SkyParams param, double weatherTimeInterval, int daysToShow)
    {
        Connect(provider);
        (_param, _weatherTimeInterval, _day) = (param, weatherTimeInterval, 0);
        // Has to be settled before Fill, because FillWeather does nothing while the page tabs are
        // inactive.
        var hasWeather = ServiceInitializer.Instance<IForecastDataSource>()?.HasServer == true;
        Title.SceneObject.Active = !hasWeather;
        PageTabControl.SceneObject.Active = hasWeather;
        DateArrayTabControl.SceneObject.Active = daysToShow > 1;
        if (daysToShow > 1)
        {
            var first = new AstroDate(param.Jd, Zone).Date;
            DateArrayTabControl.Init([.. Enumerable.Range(0, daysToShow).Select(i =>
                AstroDateFormatter.FormatMonthDay(first.AddDays(i), DateTimeFormatterStyle.Short))]);
            DateArrayTabControl.SelectElement("0", false);
        }

        // With the template's sizes, a single day has a head of 36: the pages begin at 12 + 36 + 6
        // = 54, and the card is 54 + 112 + 12 = 178 high. Several days make the head 84, and these
        // become 102 and 226.
        var head = TabHeight + (daysToShow > 1 ? TabHeight + Margin : 0);
        Pages.BorderMax = Pages.BorderMax with { Y = Margin + head + (Margin / 2) };
        DesignSize = DesignSize with { Y = Pages.BorderMax.Y + PageHeight + Margin };
        Fill();
        SelectPage(hasWeather ? _page : StargazingCheckBox);
    }

    public void ResetWeather() => WeatherPage.Rewind();

    /// <summary>
    /// An empty name leaves the page as it is. Otherwise it has to be one of the two constants,
    /// since another name would hide both pages.
    /// </summary>
    public void SelectPage(string page)
    {
        if (page.Length == 0)
            return;
        ShowPage(page);
        PageTabControl.SelectElement(page == WeatherCheckBox ? "1" : "0", false);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_width == PixelSize.X || !PageTabControl.IsRunning)
            return;
        _width = PixelSize.X;

        // A narrow window has a shorter word.
        const float Inside = 16;
        var caption = Localization.Localize("STARGAZING_TAB");
        // What one of two equal tabs has for its text: a width of 320 with borders of 20 gives 140
        // - 16 = 124.
        var room = ((Size(true).X - PageTabControl.BorderMin.X - PageTabControl.BorderMax.X) / 2) - Inside;
        var isWide = PageTabControl.Elements["0"].GetChildRecursively<SpriteText>("on")?.GetTextWidth(caption) > room;
        PageTabControl.Init([isWide ? Localization.Localize("STARGAZING_SHORT_TAB") : caption, Localization.Localize("WEATHER_TAB")]);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title.Text = Localization.Localize("STARGAZING_TAB");
        PageTabControl.Init([Localization.Localize("STARGAZING_TAB"), Localization.Localize("WEATHER_TAB")]);
        PageTabControl.OnElementSelected = (_, tab) =>
        {
            ShowPage(tab.SceneObject.Name == "1" ? WeatherCheckBox : StargazingCheckBox);
            PageTabClicked?.Invoke(_page);
        };
        DateArrayTabControl.OnElementSelected = (_, tab) =>
        {
            _day = DateArrayTabControl.Elements.IndexOf(tab.SceneObject.Name);
            Fill();
        };
        _updates = ServiceInitializer.Instance<IUpdateManager>();
        _updates?.HourPassed += Refill;
        _updates?.NetworkAvailable += Retry;
        _isFahrenheit = ServiceInitializer.Instance<IUnitSettings>()?.IsFahrenheit;
        _isFahrenheit?.ValueChanged += Refill;
    }

    /// <summary>Both pages tell something else from midnight on.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (TimeUtils.GetNowJD() >= _nextMidnight)
            Fill();
    }

    /// <summary>
    /// Takes back the event subscriptions of OnCreate and Connect; otherwise the services and the
    /// provider would go on calling a destroyed control.
    /// </summary>
    protected override void OnDestroy()
    {
        Connect(null);
        _updates?.HourPassed -= Refill;
        _updates?.NetworkAvailable -= Retry;
        _isFahrenheit?.ValueChanged -= Refill;
        base.OnDestroy();
    }

    /// <summary>
    /// Leaves an unchanged provider alone, since a second subscription would run the handlers
    /// twice. Null just disconnects.
    /// </summary>
    private void Connect(IObservingConditionProvider? provider)
    {
        if (_provider == provider)
            return;
        _provider?.StargazingConditionUpdated -= OnStargazingUpdated;
        _provider?.WeatherConditionUpdateUpdated -= OnWeatherUpdated;
        _provider = provider;
        provider?.StargazingConditionUpdated += OnStargazingUpdated;
        provider?.WeatherConditionUpdateUpdated += OnWeatherUpdated;
    }

    private void ShowPage(string page)
    {
        _page = page;
        StargazingPage.SetActive(page == StargazingCheckBox);
        WeatherPage.SetActive(page == WeatherCheckBox);
    }

    /// <summary>
    /// Drops reports for another day or place, as the user may have moved on meanwhile. The event
    /// carries no condition, so FillStargazing has to fetch it from the provider.
    /// </summary>
    private void OnStargazingUpdated(IObservingConditionProvider sender, SkyParams param, bool success)
    {
        if (param != RequestParams)
            return;
        _stargazingUpdateNeeded = !success;
        if (success)
            FillStargazing();
    }

    private void OnWeatherUpdated(IObservingConditionProvider sender, SkyParams param, bool success)
    {
        // WeatherParams moves on at midnight, so a report for the day before may no longer count.
        if (param != WeatherParams)
            return;
        _weatherUpdateNeeded = !success;
        if (success)
            FillWeather();
    }

    private void Refill()
    {
        // Nobody has asked for anything yet.
        if (_param.Location != null)
            Fill();
    }

    private void Retry()
    {
        if (_stargazingUpdateNeeded)
            FillStargazing();
        if (_weatherUpdateNeeded)
            FillWeather();
        _stargazingUpdateNeeded = _weatherUpdateNeeded = false;
    }

    private void Fill()
    {
        _nextMidnight = TimeUtils.StartOfNextDay(TimeUtils.GetNowJD(), Zone);
        FillStargazing();
        FillWeather();
    }

    private void FillStargazing() => StargazingPage.SetCondition(_provider?.StargazingCondition(RequestParams));

    private void FillWeather()
    {
        if (!PageTabControl.SceneObject.Active)
            return;
        // A begun hour counts in full: 36.5 hours give 37 entries.
        var (count, day) = ((int)Math.Ceiling(_weatherTimeInterval / HourStep), WeatherParams);
        var hours = new List<(string, bool, IWeatherCondition?)>();
        // Both are set or both are null; without them no hour is marked as having the sun up.
        var (sun, navigator) = ServiceInitializer.Instance<IObjects>() is { Sun: { } star, Earth: { } earth } && _param.Location is { } place
            ? (star, new PlanetNavigator(earth, place)) : default;
        while (hours.Count < count)
        {
            var next = TimeUtils.StartOfNextDay(day.Jd, Zone);
            // Without an answer the day still gets its 23, 24 or 25 empty hours, so the times are
            // listed even while the weather is unknown.
            var known = _provider?.WeatherConditions(day, HourStep) ?? new IWeatherCondition?[(int)Math.Round((next - day.Jd) * 24 / HourStep)];
            for (var i = 0; i < known.Length && hours.Count < count; i++)
            {
                // One second past the full hour, since a fraction of a Julian day can come out a
                // hair early and fall into 20:59 instead of 21:00.
                var jd = day.Jd + (i * HourStep / 24.0) + AstroConstants.Second;
                hours.Add((AstroDateFormatter.FormatTime(new AstroDate(jd, Zone), DateTimeFormatterStyle.Short),
                    sun?.GetCorrectedAltitude(jd, navigator!) > 0, known[i]));
            }

            day = new(next, day);
        }

        WeatherPage.SetConditions(hours);
    }
}
