using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The coming passes of an object, one a row, or a sentence why there are none.</summary>
public abstract class BasePassesList : ListControl
{
    private const double UsualValidPeriod = 30;

    // For fewer days no sentence is worth while: new elements are needed.
    private const double LeastKnownDays = 2;

    // Points that the full rows need, by a clock of 24 hours and by one whose times have two letters more.
    private const float NarrowWidth = 360, NarrowWidthOf12Hours = 440;
    private const string DaysTag = "%{RT_DAYS}";

    private readonly RowsClock _clock = new();
    private Appearance[] _appearances = [];
    private Appearance[] _requestedAllAppearances = [];
    private Appearance[] _requestedVisibleAppearances = [];
    private IObjectInfoProvider? _objectInfoProvider;
    private INavigator? _navigator;
    private IObjects? _objects;
    private SkyParams _requestParam;
    private double? _requestEpoch;
    private bool _isCompact;
    private bool _visibleOnly;

    // From the template.
    public SpriteText? messageText { get; set; }
    public Template? headerFullTemplate { get; set; }
    public Template? headerCompactTemplate { get; set; }
    public Template? itemCompactTemplate { get; set; }
    public Template? itemFullTemplate { get; set; }
    public Template? backgroundTemplate { get; set; }
    public Template? bottomBackgroundTemplate { get; set; }

    /// <summary>Points below the last row.</summary>
    public float bottomBgBorderMinY { get; set; }

    // Keys of the style sheet.
    public string visibleObjectColorTag { get; set; } = "HrefColor";
    public string invisibleObjectColorTag { get; set; } = "SecondaryTextColor";
    public string oddLineBackgroundColorTag { get; set; } = "InfoFigureBrightBackground";
    public string evenLineBackgroundColorTag { get; set; } = "InfoFigureDarkBackground";

    // Keys of texts.
    public string alwaysAboveHorizonLocalizationTag { get; set; } = "PASSES_ALWAYS_ABOVE";
    public string alwaysBelowHorizonLocalizationTag { get; set; } = "PASSES_ALWAYS_BELOW";
    public string neverRisesLocalizationTag { get; set; } = "PASSES_NEVER_RISES";
    public string noVisiblePassesDaysLocalizationTag { get; set; } = "PASSES_NONE_VISIBLE";
    public string noValidPassesLocalizationTag { get; set; } = "PASSES_NO_ORBIT";
    public string tooFaintLocalizationTag { get; set; } = "PASSES_TOO_FAINT";
    public string placeUncertainLocalizationTag { get; set; } = "PLACE_UNCERTAIN";
    public string translationsID { get; set; } = "main";

    /// <summary>Why there are no rows.</summary>
    public PassesListMessage Message { get; private set; } = PassesListMessage.NoMessage;

    /// <summary>Days for which passes are worked out.</summary>
    public double ValidPeriod => _skyObject == null ? UsualValidPeriod : ValidPeriodOf(_skyObject);

    /// <inheritdoc cref="KnownDaysOf"/>
    public int KnownDays => _skyObject == null ? 0 : KnownDaysOf(_skyObject, _fromParam.Jd);

    /// <summary>By the list's own width, which is often less than the window's.</summary>
    public bool IsCompactMode => headerCompactTemplate != null && itemCompactTemplate != null
        && size.X / PixelScale < (Device.Is12HourFormat ? NarrowWidthOf12Hours : NarrowWidth);

    protected SkyObject? _skyObject { get; private set; }

    /// <summary>From then and there on.</summary>
    protected SkyParams _fromParam { get; private set; }

    /// <summary>The local midnight before.</summary>
    protected SkyParams _dayFrom { get; private set; }
    protected double _nowJd { get; private set; }
    protected bool _contentReset { get; set; }
    protected bool _showMessage { get; private set; }
    protected IReadOnlyList<Appearance> Appearances => _appearances;

    public static double ValidPeriodOf(SkyObject skyObject) => skyObject is Satellite or SatelliteGroup ? Satellite.ValidTimeInterval : UsualValidPeriod;

    /// <summary>Whole days from a moment on of which a sentence can speak: for a satellite they end with its elements. 0 where those are too few.</summary>
    public static int KnownDaysOf(SkyObject skyObject, double fromJd)
    {
        var (days, now) = (ValidPeriodOf(skyObject), TimeUtils.GetNowJD());
        if (skyObject is SolarObject body)
            days = body.IsValidTimeInterval(now, fromJd) ? Math.Min(days, body.MaxInterval(now) - fromJd) : 0;
        return days < LeastKnownDays ? 0 : (int)days;
    }

    /// <param name="visiblePassesOnly">Leaves out what can't be seen.</param>
    public virtual void Init(IObjectInfoProvider objectInfoProvider, SkyParams fromParam,
        bool visiblePassesOnly, int visiblePassesOnlyItemCount, int allPassesItemCount)
    {
        (_navigator, _objects) = (ServiceInitializer.Instance<ISkyCore>()?.Navigator, ServiceInitializer.Instance<IObjects>());
        var zone = fromParam.TimeZone ?? AstronomyTimeZoneInfo.Utc;
        var (day, today) = (new SkyParams(TimeUtils.StartOfDay(fromParam.Jd, zone), fromParam), TimeUtils.StartOfDay(TimeUtils.GetNowJD(), zone));

        // Rows say "today", and times are those of the place.
        _contentReset |= visiblePassesOnly != _visibleOnly || today != TimeUtils.StartOfDay(_nowJd, zone) || day != _dayFrom
            || !Equals(fromParam.TimeZone, _fromParam.TimeZone);
        (_objectInfoProvider, _fromParam, _nowJd, _dayFrom, _visibleOnly) = (objectInfoProvider, fromParam, TimeUtils.GetNowJD(), day, visiblePassesOnly);
        _clock.Start(new(_nowJd, fromParam));
        var epoch = Satellite.Of(objectInfoProvider.CurrentObject)?.EpochJd;
        if (_skyObject == null || !objectInfoProvider.CurrentObject.IsEqualTo(_skyObject) || _requestParam != day || _requestEpoch != epoch)
        {
            (_skyObject, _requestParam, _requestEpoch) = (objectInfoProvider.CurrentObject, day, epoch);
            _requestedAllAppearances = objectInfoProvider.AllAppearances(day);
            _requestedVisibleAppearances = objectInfoProvider.VisibleAppearances(day);
        }

        var visible = Coming(_requestedVisibleAppearances).Take(visiblePassesOnlyItemCount).ToArray();
        var all = Coming(_requestedAllAppearances).Take(allPassesItemCount).ToArray();
        var isTooFaint = visiblePassesOnly && objectInfoProvider.IsTooFaint(fromParam);
        var chosen = isTooFaint ? [] : visiblePassesOnly ? visible : all;
        if (!chosen.AsSpan().SequenceEqual(_appearances))
            (_appearances, _contentReset) = (chosen, true);
        ShowMessage(isTooFaint ? PassesListMessage.TooFaint
            : chosen.Length > 0 ? PassesListMessage.NoMessage : WhyNone(all.Length > 0));

        IEnumerable<Appearance> Coming(Appearance[] passes) => passes.Where(pass => pass.set == 0 || pass.set >= fromParam.Jd);
    }

    /// <summary>Null for a dash.</summary>
    public virtual string? TimeText(double jd, string superscript) => "";
    public virtual string DateText(AstroDate date) => "";

    /// <summary>By how many days a time lies beside the row's day: a small figure, or nothing.</summary>
    public static string GetSuperscript(AstroDate start, AstroDate end)
    {
        // Days of the calendar: one on which clocks change has 23 or 25 hours.
        var days = (int)Math.Round(DayNumber(start) - DayNumber(end));
        return days is -1 or >= 1 ? Utils.ConvertToSuperscript(days, true) : "";

        static double DayNumber(AstroDate date) => new AstroDate(date.year, date.month, date.day, AstronomyTimeZoneInfo.Utc).jd;
    }

    public override int ItemCount(int section) => _appearances.Length;
    public override float GetItemSpace(int section, int index) => itemFullTemplate?.Peek<Control>()?.DesignSize.Y ?? 0;
    public override float GetHeaderSpace(int section) =>
        _showMessage ? 0 : (IsCompactMode ? headerCompactTemplate : headerFullTemplate)?.Peek<Control>()?.DesignSize.Y ?? 0;

    public override Control? CreateHeader(int section)
    {
        if (_showMessage || (IsCompactMode ? headerCompactTemplate : headerFullTemplate)?.Create(SceneObject) is not { } header)
            return null;
        UIUtils.ChangeStyleRecursively(header, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

        // Many a satellite appears and vanishes high in the sky.
        if (_visibleOnly && Satellite.Of(_skyObject) != null)
            foreach (var (column, title) in (ReadOnlySpan<(string, string)>)[("column1", "PASSES_SEEN_FROM"), ("column3", "PASSES_SEEN_UNTIL")])
                header.Find(column)?.Get<SpriteText>()?.Text = Localization.Localize(title);
        return header.Get<Control>();
    }

    public override Control? CreateItem(int section, int index)
    {
        if ((IsCompactMode ? itemCompactTemplate : itemFullTemplate)?.Create(SceneObject).Get<PassesInfoItem>() is not { } row
            || _navigator == null || _skyObject == null)
            return null;
        AddBackground(row, index);
        var (pass, zone) = (_appearances[index], _fromParam.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        var isVisible = _objectInfoProvider!.IsVisible(pass, zone);
        row.TextColorTag = isVisible ? visibleObjectColorTag : invisibleObjectColorTag;
        row.StandsOut = isVisible && !_visibleOnly;
        var (rise, max, set) = (DateOf(pass.rise), DateOf(pass.max), DateOf(pass.set));

        // One whose highest point is over belongs to this day: in the far north the Moon sets only days later.
        var day = pass.rise >= _dayFrom.Jd ? rise : pass.max >= _dayFrom.Jd ? max : DateOf(_dayFrom.Jd);
        row.SetTexts(DateText(day), TimeText(pass.rise, GetSuperscript(rise, day)),
            TimeText(pass.max, GetSuperscript(max, day)), TimeText(pass.set, GetSuperscript(set, day)),
            MagnitudeText(pass), AltitudeText(pass));
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return row;

        AstroDate DateOf(double jd) => new AstroDate(jd, zone).Date;
    }

    public override void OnLayout()
    {
        // Another width may want the other rows.
        _contentReset |= _isCompact != IsCompactMode;
        _isCompact = IsCompactMode;
        RenameDays();
        if (_contentReset)
            ResetContent();
        _contentReset = false;
        base.OnLayout();
    }

    /// <summary>At midnight another day is "today", also for a screen whose own moment stands still.</summary>
    private void RenameDays()
    {
        var now = new SkyParams(TimeUtils.GetNowJD(), _fromParam);
        if (_objectInfoProvider == null || !_clock.IsOver(now, this))
            return;
        (_nowJd, _contentReset) = (now.Jd, true);
        _clock.Start(now);
    }

    private void AddBackground(PassesInfoItem row, int index)
    {
        var isLast = index == ItemCount(0) - 1;
        if ((isLast ? bottomBackgroundTemplate : backgroundTemplate)?.Create(row.SceneObject).Get<Colored>() is not { } ground)
            return;

        // Drawn before the texts.
        ground.SceneObject.Index = 0;
        ground.colorTag = index % 2 == 0 ? oddLineBackgroundColorTag : evenLineBackgroundColorTag;
        if (isLast)
            ground.BorderMin = ground.BorderMin with { Y = bottomBgBorderMinY };
    }

    // In the list of all passes at the highest point, be it lit there or not; none for one that is dark all the way.
    private string MagnitudeText(Appearance pass)
    {
        var magnitude = _skyObject!.GetMagnitude(_objects!.Sun!, pass.max, _navigator!);
        return float.IsFinite(magnitude) && !(Satellite.Of(_skyObject) is { } satellite && satellite.CheckIntervalInEarthShadow(pass.rise, pass.set))
            ? FormatUtils.FormatMagnitude(magnitude) : "-";
    }

    /// <summary>Of its middle. For rise and set a body counts from its edge, and a satellite as 20 km wide.</summary>
    private string AltitudeText(Appearance pass)
    {
        var altitude = _skyObject!.GetAltitude(pass.max, _navigator!);
        return FormatUtils.FormatTenths(altitude + Astronomy.Refraction.ForwardCorrection(altitude, 1013, 15)) + "°";
    }

    private PassesListMessage WhyNone(bool isAnyUnseen)
    {
        if (_skyObject!.PlaceKnown(_fromParam.Jd) == Known.Roughly)
            return PassesListMessage.PlaceUncertain;
        if (KnownDays == 0)
            return PassesListMessage.NoValidPasses;
        return isAnyUnseen ? PassesListMessage.NoVisiblePasses
            : _objectInfoProvider!.Altitude(_fromParam) > 0 && StaysWhereItIs ? PassesListMessage.AlwaysAboveHorizon
            : PassesListMessage.AlwaysBelowHorizon;
    }

    /// <summary>It neither rises nor sets.</summary>
    private bool StaysWhereItIs => NextRise.At(_fromParam, _navigator!).Of(_skyObject!) is not { Jd: > 0 };

    private void ShowMessage(PassesListMessage message)
    {
        // Without rows there are no titles above them.
        _contentReset |= Message != message;
        (Message, _showMessage) = (message, message != PassesListMessage.NoMessage);
        messageText?.SceneObject.Active = _showMessage;
        var tag = message switch
        {
            PassesListMessage.NoValidPasses => noValidPassesLocalizationTag,
            PassesListMessage.AlwaysAboveHorizon => alwaysAboveHorizonLocalizationTag,
            PassesListMessage.AlwaysBelowHorizon when _skyObject is StaticObject && StaysWhereItIs => neverRisesLocalizationTag,
            PassesListMessage.AlwaysBelowHorizon => alwaysBelowHorizonLocalizationTag,
            PassesListMessage.NoVisiblePasses => noVisiblePassesDaysLocalizationTag,
            PassesListMessage.TooFaint => tooFaintLocalizationTag,
            PassesListMessage.PlaceUncertain => placeUncertainLocalizationTag,
            _ => null,
        };
        if (tag != null)
            messageText?.Text = Localization.Localize(tag, translationsID)
                .Replace(DaysTag, KnownDays.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
    }
}
