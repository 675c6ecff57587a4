using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The lines of an object's row: kind, name, a comment and the next rise or set.</summary>
public partial class ObjectCellTextsControl : RowTextsControl
{
    private SkyObject? _skyObject;
    private INavigator? _navigator;
    private ISkyObjectsInfoProvider? _infoProvider;
    private SkyParams _currentParam;
    private SkyParams _nowParam;
    private (double Jd, NotificationType Type) _startDate;
    private (double Jd, NotificationType Type) _endDate;
    private SearchItem.SearchText? _searchText;
    private string? _comment;

    // From the template.
    public SpriteText TypeText { get; set; } = null!;

    public ObjectTimeClickedHandler? TimeClicked { get; set; }
    public ObjectTimeClickedHandler? TimeLongPressed { get; set; }

    /// <summary>The rise, the set or the highest moment, when somebody asked for it; null for the rise or set that comes next.</summary>
    public CalendarEventType? AskedMoment { get; set; }

    /// <summary>Stands in place of the time.</summary>
    public string? TimeNote { get; set; }

    public void Init(SkyObject skyObject, INavigator navigator, ISkyObjectsInfoProvider infoProvider, SkyParams currentParam, SkyParams nowParam,
        (double Jd, NotificationType Type) startDate, (double Jd, NotificationType Type) endDate,
        SearchItem.SearchText? searchText, string? comment)
    {
        _skyObject = skyObject;
        _navigator = navigator;
        _infoProvider = infoProvider;
        _currentParam = currentParam;
        _nowParam = nowParam;
        (_startDate, _endDate, _searchText, _comment) = (startDate, endDate, searchText, comment);
        RenewTexts();
    }

    public void UpdateTypeText() => (TypeText.Text, TypeText.ColorTag) = (GetTypeText(), GetTypeColor());
    public void UpdateNameText() => NameText.Text = GetNameText();
    public void UpdateCommentText() => CommentText.Text = GetCommentText();

    public void UpdateTimeText()
    {
        NotificationType? type = null;
        TimePhraseInfo phrase;
        if (TimeNote != null)
            phrase = new(TimeNote, []);
        else if (GetTimeTextInterval(out var start, out var end))
        {
            phrase = IsDayKnown ? TimePhraseFactory.EventCellDatePhrase(start.Jd, end.Jd, _nowParam, false, false, false, isDayKnown: true)
                : TimePhraseFactory.ObjectCellDateTimeIntervalPhrase(start, end, _nowParam, false);
            if (!IsDayKnown && !DatePhraseText.Fits(phrase.Text, Width))
                phrase = TimePhraseFactory.ObjectCellDateTimeIntervalPhrase(start, end, _nowParam, true);
        }
        else
            (phrase, type) = GetTimeTextRiseSet();

        ShowTimes(phrase, (moment, index) => TimeClicked?.Invoke(_skyObject!, moment, TypeOf(index)),
            (moment, index) => TimeLongPressed?.Invoke(_skyObject!, moment, TypeOf(index)));

        NotificationType TypeOf(int index) => type ?? (index != 0 ? _endDate : _startDate).Type;
    }

    /// <summary>Puts the lines where three or four of them stand.</summary>
    public void SetTextBorders()
    {
        var hasComment = CommentText.Text.Length > 0;
        var isWide = IsNameWide;
        NameText.ShowLines(isWide && !hasComment ? 2 : 1, NameHeight, Width);
        var isShort = !hasComment && !isWide;
        TypeText.PutAt(FirstBorder, isShort, Height);
        NameText.PutAt(SecondBorder, isShort, Height);
        CommentText.PutAt(ThirdBorder, isShort, Height);
        DatePhraseText.PutAt(FourthBorder, isShort, Height);
    }

    protected override void UpdateTexts()
    {
        UpdateTypeText();
        UpdateNameText();
        UpdateCommentText();

        // Sizes and colours first: what follows measures the texts.
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        ShortenComment();
        UpdateTimeText();
        SetTextBorders();
    }

    private static string KindOf(SkyObject obj, ISkyObjectsInfoProvider infoProvider) => obj.Comment(infoProvider, header: false) ?? "";
    private static string TitleOf(SkyObject obj, ISkyObjectsInfoProvider? infoProvider) => infoProvider.GetTitle(obj) ?? obj.Name ?? "";

    private string GetTypeText() => KindOf(_skyObject!, _infoProvider!);
    private string GetTypeColor() => _skyObject!.CommentColorTag();
    private string GetNameText() => TitleOf(_skyObject!, _infoProvider);

    private bool GetTimeTextInterval(out SkyParams startParam, out SkyParams endParam)
    {
        (startParam, endParam) = (new(_startDate.Jd, _nowParam), new(_endDate.Jd, _nowParam));
        return _startDate.Jd > 0 && _endDate.Jd > 0;
    }

    private (TimePhraseInfo Phrase, NotificationType Type) GetTimeTextRiseSet()
    {
        if (!_skyObject!.IsInTheSky())
            return (new("", []), NotificationType.Default);

        // It neither rises nor sets, but nobody knows where it is.
        if (_skyObject!.PlaceKnown(_currentParam.Jd) is not Known.Well and var known)
            return (new(Localization.Localize(known == Known.Roughly ? "PLACE_UNCERTAIN" : "ORBIT_OUT_OF_DATE"), []), NotificationType.Default);
        var (kind, jd) = AskedMoment is { } asked ? _skyObject!.Next(asked, _currentParam, _navigator!)
            : NextRise.At(_currentParam, _navigator!).Of(_skyObject!);

        // Its radiant goes on rising when its meteors are over. Where it never does, no days help.
        if (AskedMoment == null && (jd > 0 || kind == CalendarEventType.Set) && _skyObject is Meteor shower
            && shower.NextSeason(_currentParam.Jd, _currentParam.TimeZone ?? AstronomyTimeZoneInfo.Utc) is { } days)
            return (TimePhraseFactory.EventCellDatePhrase(days.Low, days.High, _nowParam, true, false, false), NotificationType.Default);
        var type = kind switch
        {
            CalendarEventType.Rise => NotificationType.Object_Rise,
            CalendarEventType.Set => NotificationType.Object_Set,
            CalendarEventType.Culmination => NotificationType.Object_Max,
            _ => NotificationType.Default,
        };
        return (TimePhraseFactory.ObjectCellDateTimePhrase(kind, new(jd, _nowParam), _nowParam), type);
    }
}
