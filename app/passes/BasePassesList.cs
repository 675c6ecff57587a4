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
    public SpriteText? MessageText { get; set; }
    public Template? HeaderFullTemplate { get; set; }
    public Template? HeaderCompactTemplate { get; set; }
    public Template? ItemCompactTemplate { get; set; }
    public Template? ItemFullTemplate { get; set; }
    public Template? BackgroundTemplate { get; set; }
    public Template? BottomBackgroundTemplate { get; set; }

    /// <summary>Points below the last row.</summary>
    public float BottomBgBorderMinY { get; set; }

    // Keys of the style sheet.
    public string VisibleObjectColorTag { get; set; } = "HrefColor";
    public string InvisibleObjectColorTag { get; set; } = "SecondaryTextColor";
    public string OddLineBackgroundColorTag { get; set; } = "InfoFigureBrightBackground";
    public string EvenLineBackgroundColorTag { get; set; } = "InfoFigureDarkBackground";

    // Keys of texts.
    public string AlwaysAboveHorizonLocalizationTag { get; set; } = "PASSES_ALWAYS_ABOVE";
    public string AlwaysBelowHorizonLocalizationTag { get; set; } = "PASSES_ALWAYS_BELOW";
    public string NeverRisesLocalizationTag { get; set; } = "PASSES_NEVER_RISES";
    public string NoVisiblePassesDaysLocalizationTag { get; set; } = "PASSES_NONE_VISIBLE";
    public string NoValidPassesLocalizationTag { get; set; } = "PASSES_NO_ORBIT";
    public string TooFaintLocalizationTag { get; set; } = "PASSES_TOO_FAINT";
    public string PlaceUncertainLocalizationTag { get; set; } = "PLACE_UNCERTAIN";
    public string TranslationsID { get; set; } = "main";

    /// <summary>Why there are no rows.</summary>
    public PassesListMessage Message { get; private set; } = PassesListMessage.NoMessage;

    /// <summary>Days for which passes are worked out.</summary>
    public double ValidPeriod => SkyObject == null ? UsualValidPeriod : ValidPeriodOf(SkyObject);

    /// <inheritdoc cref="KnownDaysOf"/>
    public int KnownDays => SkyObject == null ? 0 : KnownDaysOf(SkyObject, FromParam.Jd);

    /// <summary>By the list's own width, which is often less than the window's.</summary>
    public bool IsCompactMode => HeaderCompactTemplate != null && ItemCompactTemplate != null
        && PixelSize.X / PixelScale < (Device.Is12HourFormat ? NarrowWidthOf12Hours : NarrowWidth);

    protected SkyObject? SkyObject { get; private set; }

    /// <summary>From then and there on.</summary>
    protected SkyParams FromParam { get; private set; }

    /// <summary>The local midnight before.</summary>
    protected SkyParams DayFrom { get; private set; }
    protected double NowJd { get; private set; }
    protected bool ContentReset { get; set; }
    protected bool IsMessageShown { get; private set; }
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
        ContentReset |= visiblePassesOnly != _visibleOnly || today != TimeUtils.StartOfDay(NowJd, zone) || day != DayFrom
            || !Equals(fromParam.TimeZone, FromParam.TimeZone);
        _objectInfoProvider = objectInfoProvider;
        FromParam = fromParam;
        NowJd = TimeUtils.GetNowJD();
        DayFrom = day;
        _visibleOnly = visiblePassesOnly;
        _clock.Start(new(NowJd, fromParam));
        var epoch = Satellite.Of(objectInfoProvider.CurrentObject)?.EpochJd;
        if (SkyObject == null || !objectInfoProvider.CurrentObject.IsEqualTo(SkyObject) || _requestParam != day || _requestEpoch != epoch)
        {
            (SkyObject, _requestParam, _requestEpoch) = (objectInfoProvider.CurrentObject, day, epoch);
            _requestedAllAppearances = objectInfoProvider.AllAppearances(day);
            _requestedVisibleAppearances = objectInfoProvider.VisibleAppearances(day);
        }

        var visible = Coming(_requestedVisibleAppearances).Take(visiblePassesOnlyItemCount).ToArray();
        var all = Coming(_requestedAllAppearances).Take(allPassesItemCount).ToArray();
        var isTooFaint = visiblePassesOnly && objectInfoProvider.IsTooFaint(fromParam);
        var chosen = isTooFaint ? [] : visiblePassesOnly ? visible : all;
        if (!chosen.AsSpan().SequenceEqual(_appearances))
            (_appearances, ContentReset) = (chosen, true);
        ShowMessage(isTooFaint ? PassesListMessage.TooFaint
            : chosen.Length > 0 ? PassesListMessage.NoMessage : WhyNone(all.Length > 0));

        IEnumerable<Appearance> Coming(Appearance[] passes) => passes.Where(pass => pass.Set == 0 || pass.Set >= fromParam.Jd);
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

        static double DayNumber(AstroDate date) => new AstroDate(date.Year, date.Month, date.Day, AstronomyTimeZoneInfo.Utc).Jd;
    }

    public override int ItemCount(int section) => _appearances.Length;
    public override float GetItemSpace(int section, int index) => ItemFullTemplate?.Peek<Control>()?.DesignSize.Y ?? 0;
    public override float GetHeaderSpace(int section) =>
        IsMessageShown ? 0 : (IsCompactMode ? HeaderCompactTemplate : HeaderFullTemplate)?.Peek<Control>()?.DesignSize.Y ?? 0;

    public override Control? CreateHeader(int section)
    {
        if (IsMessageShown || (IsCompactMode ? HeaderCompactTemplate : HeaderFullTemplate)?.Create(SceneObject) is not { } header)
            return null;
        UIUtils.ChangeStyleRecursively(header, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

        // Many a satellite appears and vanishes high in the sky.
        if (_visibleOnly && Satellite.Of(SkyObject) != null)
            foreach (var (column, title) in (ReadOnlySpan<(string, string)>)[("column1", "PASSES_SEEN_FROM"), ("column3", "PASSES_SEEN_UNTIL")])
                header.Find(column)?.Get<SpriteText>()?.Text = Localization.Localize(title);
        return header.Get<Control>();
    }

    public override Control? CreateItem(int section, int index)
    {
        if ((IsCompactMode ? ItemCompactTemplate : ItemFullTemplate)?.Create(SceneObject).Get<PassesInfoItem>() is not { } row
            || _navigator == null || SkyObject == null)
            return null;
        AddBackground(row, index);
        var (pass, zone) = (_appearances[index], FromParam.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        var isVisible = _objectInfoProvider!.IsVisible(pass, zone);
        row.TextColorTag = isVisible ? VisibleObjectColorTag : InvisibleObjectColorTag;
        row.StandsOut = isVisible && !_visibleOnly;
        var (rise, max, set) = (DateOf(pass.Rise), DateOf(pass.Max), DateOf(pass.Set));

        // One whose highest point is over belongs to this day: in the far north the Moon sets only days later.
        var day = pass.Rise >= DayFrom.Jd ? rise : pass.Max >= DayFrom.Jd ? max : DateOf(DayFrom.Jd);
        row.SetTexts(DateText(day), TimeText(pass.Rise, GetSuperscript(rise, day)),
            TimeText(pass.Max, GetSuperscript(max, day)), TimeText(pass.Set, GetSuperscript(set, day)),
            MagnitudeText(pass), AltitudeText(pass));
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return row;

        AstroDate DateOf(double jd) => new AstroDate(jd, zone).Date;
    }

    public override void OnLayout()
    {
        // Another width may want the other rows.
        ContentReset |= _isCompact != IsCompactMode;
        _isCompact = IsCompactMode;
        RenameDays();
        if (ContentReset)
            ResetContent();
        ContentReset = false;
        base.OnLayout();
    }

    /// <summary>At midnight another day is "today", also for a screen whose own moment stands still.</summary>
    private void RenameDays()
    {
        var now = new SkyParams(TimeUtils.GetNowJD(), FromParam);
        if (_objectInfoProvider == null || !_clock.IsOver(now, this))
            return;
        (NowJd, ContentReset) = (now.Jd, true);
        _clock.Start(now);
    }

    private void AddBackground(PassesInfoItem row, int index)
    {
        var isLast = index == ItemCount(0) - 1;
        if ((isLast ? BottomBackgroundTemplate : BackgroundTemplate)?.Create(row.SceneObject).Get<Colored>() is not { } ground)
            return;

        // Drawn before the texts.
        ground.SceneObject.Index = 0;
        ground.ColorTag = index % 2 == 0 ? OddLineBackgroundColorTag : EvenLineBackgroundColorTag;
        if (isLast)
            ground.BorderMin = ground.BorderMin with { Y = BottomBgBorderMinY };
    }

    // In the list of all passes at the highest point, be it lit there or not; none for one that is dark all the way.
    private string MagnitudeText(Appearance pass)
    {
        var magnitude = SkyObject!.GetMagnitude(_objects!.Sun!, pass.Max, _navigator!);
        return float.IsFinite(magnitude) && !(Satellite.Of(SkyObject) is { } satellite && satellite.CheckIntervalInEarthShadow(pass.Rise, pass.Set))
            ? FormatUtils.FormatMagnitude(magnitude) : "-";
    }

    /// <summary>Of its middle. For rise and set a body counts from its edge, and a satellite as 20 km wide.</summary>
    private string AltitudeText(Appearance pass)
    {
        var altitude = SkyObject!.GetAltitude(pass.Max, _navigator!);
        return FormatUtils.FormatTenths(altitude + Astronomy.Refraction.ForwardCorrection(altitude, 1013, 15)) + "°";
    }

    private PassesListMessage WhyNone(bool isAnyUnseen)
    {
        if (SkyObject!.PlaceKnown(FromParam.Jd) == Known.Roughly)
            return PassesListMessage.PlaceUncertain;
        if (KnownDays == 0)
            return PassesListMessage.NoValidPasses;
        return isAnyUnseen ? PassesListMessage.NoVisiblePasses
            : _objectInfoProvider!.Altitude(FromParam) > 0 && StaysWhereItIs ? PassesListMessage.AlwaysAboveHorizon
            : PassesListMessage.AlwaysBelowHorizon;
    }

    /// <summary>It neither rises nor sets.</summary>
    private bool StaysWhereItIs => NextRise.At(FromParam, _navigator!).Of(SkyObject!) is not { Jd: > 0 };

    private void ShowMessage(PassesListMessage message)
    {
        // Without rows there are no titles above them.
        ContentReset |= Message != message;
        (Message, IsMessageShown) = (message, message != PassesListMessage.NoMessage);
        MessageText?.SceneObject.Active = IsMessageShown;
        var tag = message switch
        {
            PassesListMessage.NoValidPasses => NoValidPassesLocalizationTag,
            PassesListMessage.AlwaysAboveHorizon => AlwaysAboveHorizonLocalizationTag,
            PassesListMessage.AlwaysBelowHorizon when SkyObject is StaticObject && StaysWhereItIs => NeverRisesLocalizationTag,
            PassesListMessage.AlwaysBelowHorizon => AlwaysBelowHorizonLocalizationTag,
            PassesListMessage.NoVisiblePasses => NoVisiblePassesDaysLocalizationTag,
            PassesListMessage.TooFaint => TooFaintLocalizationTag,
            PassesListMessage.PlaceUncertain => PlaceUncertainLocalizationTag,
            _ => null,
        };
        if (tag != null)
            MessageText?.Text = Localization.Localize(tag, TranslationsID)
                .Replace(DaysTag, KnownDays.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
    }
}
