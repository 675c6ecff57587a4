using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The lines of an event's row: its name, what takes part, a comment and its hours.</summary>
public class EventCellTextsControl : Control
{
    private const float NameHeight = 20;

    private CalendarEvent? _calendarEvent;
    private DataFormatter? _dataFormatter;
    private SkyParams _nowParam;
    private EventHere? _here;
    private string _comment = "";
    private string? _objectsTextColorTag;
    private Vector2 _prevSize;
    private bool _contentReset;

    // From the template.
    public SpriteText nameText { get; set; } = null!;
    public SpriteText objectsText { get; set; } = null!;
    public SpriteText commentText { get; set; } = null!;
    public IndexedHrefText datePhraseText { get; set; } = null!;

    /// <summary>Where each line begins, below the upper edge: x with three lines, y with four.</summary>
    public Vector2 firstBorder { get; set; }
    public Vector2 secondBorder { get; set; }
    public Vector2 thirdBorder { get; set; }
    public Vector2 fourthBorder { get; set; }

    public EventTimeClickedHandler? TimeClicked { get; set; }
    public EventTimeClickedHandler? TimeLongPressed { get; set; }

    /// <summary>What lasts for days is dated by days.</summary>
    public bool IsDayOnly => _calendarEvent?.Type is CalendarEventType.HighestPoint
        or CalendarEventType.DSOWellPlaced or CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak;

    /// <summary>Set by a list that names the date above its rows: they have only hours.</summary>
    public bool IsDayKnown { get; set; }

    private float Width => size.X / PixelScale;
    private float Height => size.Y / PixelScale;

    public void Init(CalendarEvent calendarEvent, DataFormatter dataFormatter, SkyParams nowParam, string? comment, string? objectsTextColorTag) =>
        (_calendarEvent, _dataFormatter, _nowParam, _comment, _objectsTextColorTag, _contentReset, _here) =
            (calendarEvent, dataFormatter, nowParam, comment ?? "", objectsTextColorTag, true, null);

    /// <summary>For events that each place sees in its own hours, or not at all. To be called after Init.</summary>
    public void ShowHours(EventHere here) => (_here, _contentReset) = (here, true);

    public override void OnLayout()
    {
        if (_calendarEvent == null || (!_contentReset && (size - _prevSize).LengthSquared() < 1e-10f))
            return;
        (_prevSize, _contentReset) = (size, false);
        UpdateNameText();
        UpdateObjectsText();
        UpdateCommentText();
        UpdateTimeTextHref();
        SetTextBorders();
    }

    public void UpdateNameText() => nameText.Text = _dataFormatter!.FormatEventTypeName(_calendarEvent!, false) ?? "";

    public void UpdateObjectsText()
    {
        objectsText.Text = _calendarEvent!.GetSkyObjectTitles(_dataFormatter!);
        if (string.IsNullOrEmpty(_objectsTextColorTag))
            return;
        objectsText.colorTag = _objectsTextColorTag;
        objectsText.ColorizeByTag(Styles.Instance.ColorByKey);
    }

    public void UpdateCommentText() => commentText.Text = _comment;

    public void UpdateTimeTextHref()
    {
        var phrase = GetTimeText(false, false);
        if (!datePhraseText.Fits(phrase.Text, Width) && !datePhraseText.Fits((phrase = GetTimeText(true, false)).Text, Width))
            phrase = GetTimeText(true, true);
        datePhraseText.Text = phrase.Text;
        if (ServiceInitializer.Instance<MaterialsContainer>()?.TextAlphaMaterial is { } material)
            datePhraseText.TextMaterial = material;
        datePhraseText.IndexedHrefClicked = (_, index) => Raise(TimeClicked, index);
        datePhraseText.IndexedHrefLongPressed = (_, index) => Raise(TimeLongPressed, index);

        void Raise(EventTimeClickedHandler? handler, int index)
        {
            if (index >= 0 && index < phrase.ParamByIndex.Length)
                handler?.Invoke(_calendarEvent!, phrase.ParamByIndex[index]);
        }
    }

    /// <summary>Puts the lines where three or four of them stand.</summary>
    public void SetTextBorders()
    {
        var isLineMissing = objectsText.Text.Length == 0 || commentText.Text.Length == 0;

        // Larger letters shrink to the usual ones before the name takes a second line.
        var isWide = nameText.GetTextWidth(nameText.Text) > Width * RowTexts.Growth;
        var isTall = isLineMissing && isWide;
        nameText.ShowLines(isTall ? 2 : 1, NameHeight, Width);
        var isShort = isLineMissing && !isWide;
        nameText.PutAt(firstBorder, isShort, Height);
        objectsText.PutAt(isTall ? thirdBorder : secondBorder, isShort, Height);
        commentText.PutAt(thirdBorder, isShort, Height);
        datePhraseText.PutAt(fourthBorder, isShort, Height);
    }

    private TimePhraseInfo GetTimeText(bool compact, bool compactTag)
    {
        if (_here != null)
            return TimePhraseFactory.EventCellHerePhrase(_here, _nowParam, compact, compactTag, IsDayKnown);
        var range = EventHere.StoredWith(_calendarEvent!)?.Hours ?? DoubleRange.CreateFromBounds(_calendarEvent!.StartDate, _calendarEvent.EndDate);
        return TimePhraseFactory.EventCellDatePhrase(range.Low, range.High, _nowParam, IsDayOnly, compact, compactTag, IsDayKnown);
    }
}
