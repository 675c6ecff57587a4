using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The lines of an event's row: its name, what takes part, a comment and its hours.</summary>
public class EventCellTextsControl : RowTextsControl
{
    private CalendarEvent? _calendarEvent;
    private DataFormatter? _dataFormatter;
    private SkyParams _nowParam;
    private EventHere? _here;
    private string _comment = "";
    private string? _objectsTextColorTag;

    // From the template.
    public SpriteText ObjectsText { get; set; } = null!;

    public EventTimeClickedHandler? TimeClicked { get; set; }
    public EventTimeClickedHandler? TimeLongPressed { get; set; }

    /// <summary>What lasts for days is dated by days, unless it was looked for in one night.</summary>
    public bool IsDayOnly => _calendarEvent?.Type.Kind().Told == EventTold.Days && EventHere.StoredWith(_calendarEvent) == null;

    /// <summary>Points that the row of an event needs at a width, unless its list has a comment.</summary>
    public static float RowHeight(CalendarEvent calendarEvent, DataFormatter dataFormatter, float width) =>
        RowTexts.RowHeight(NameOf(calendarEvent, dataFormatter), hasAllLines: false, width);

    public void Init(CalendarEvent calendarEvent, DataFormatter dataFormatter, SkyParams nowParam, string? comment, string? objectsTextColorTag)
    {
        _calendarEvent = calendarEvent;
        _dataFormatter = dataFormatter;
        _nowParam = nowParam;
        _comment = comment ?? "";
        _objectsTextColorTag = objectsTextColorTag;
        _here = null;
        RenewTexts();
    }

    /// <summary>For events that each place sees in its own hours, or not at all. To be called after Init.</summary>
    public void ShowHours(EventHere here)
    {
        _here = here;
        RenewTexts();
    }

    public void UpdateNameText() => NameText.Text = NameOf(_calendarEvent!, _dataFormatter!);

    public void UpdateObjectsText()
    {
        ObjectsText.Text = _calendarEvent!.GetSkyObjectTitles(_dataFormatter!);
        if (string.IsNullOrEmpty(_objectsTextColorTag))
            return;
        ObjectsText.ColorTag = _objectsTextColorTag;
        ObjectsText.ColorizeByTag(Styles.Instance.ColorByKey);
    }

    public void UpdateCommentText() => CommentText.Text = _comment;

    public void UpdateTimeTextHref()
    {
        var phrase = GetTimeText(false, false);
        if (!DatePhraseText.Fits(phrase.Text, Width) && !DatePhraseText.Fits((phrase = GetTimeText(true, false)).Text, Width))
            phrase = GetTimeText(true, true);
        ShowTimes(phrase, (moment, _) => TimeClicked?.Invoke(_calendarEvent!, moment), (moment, _) => TimeLongPressed?.Invoke(_calendarEvent!, moment));
    }

    /// <summary>Puts the lines where three or four of them stand.</summary>
    public void SetTextBorders()
    {
        var isLineMissing = ObjectsText.Text.Length == 0 || CommentText.Text.Length == 0;
        var isWide = IsNameWide;
        var isTall = isLineMissing && isWide;
        NameText.ShowLines(isTall ? 2 : 1, NameHeight, Width);
        var isShort = isLineMissing && !isWide;
        NameText.PutAt(FirstBorder, isShort, Height);
        ObjectsText.PutAt(isTall ? ThirdBorder : SecondBorder, isShort, Height);
        CommentText.PutAt(ThirdBorder, isShort, Height);
        DatePhraseText.PutAt(FourthBorder, isShort, Height);
    }

    protected override void UpdateTexts()
    {
        UpdateNameText();
        UpdateObjectsText();
        UpdateCommentText();
        UpdateTimeTextHref();
        SetTextBorders();
    }

    private static string NameOf(CalendarEvent calendarEvent, DataFormatter dataFormatter) => dataFormatter.FormatEventTypeName(calendarEvent, false) ?? "";

    private TimePhraseInfo GetTimeText(bool compact, bool compactTag)
    {
        if (_here != null)
            return TimePhraseFactory.EventCellHerePhrase(_here, _nowParam, compact, compactTag, IsDayKnown);
        var range = EventHere.StoredWith(_calendarEvent!)?.Hours ?? DoubleRange.CreateFromBounds(_calendarEvent!.StartDate, _calendarEvent.EndDate);
        return TimePhraseFactory.EventCellDatePhrase(range.Low, range.High, _nowParam, IsDayOnly, compact, compactTag, IsDayKnown);
    }
}
