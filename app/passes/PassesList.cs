/*
 * Makes the times of each pass tappable. TimeText wraps a time in a link, CreateItem gives the row
 * handlers for its three times, and Raise passes the object, the moment and the kind of event to
 * TimeClicked or TimeLongPressed. The base class chooses the passes and the message; OnLayout here
 * adds the scroll to the top and the background behind the message.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;

namespace Ostrel.NoctovaPro;

/// <summary>Passes whose times lead into the sky.</summary>
public class PassesList : BasePassesList
{
    /// <summary>
    /// Set when the list is enabled and used up by the next layout, so later layouts leave the
    /// user's scrolling alone.
    /// </summary>
    private bool _scrollToBegin;

    /// <summary>Shown with the message in place of the rows.</summary>
    public Control? ShortBackground { get; set; }

    public ObjectTimeClickedHandler? TimeClicked { get; set; }
    public ObjectTimeClickedHandler? TimeLongPressed { get; set; }

    /// <summary>When the first pass in the list is over; 0 without one.</summary>
    public double FirsAppearanceSet => Appearances is [var first, ..] ? first.Set : 0;

    private AstronomyTimeZoneInfo Zone => FromParam.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    /// <summary>
    /// More than a day before the list's midnight counts as unknown: with DayFrom at 2460000.5,
    /// anything under 2459999.5, and so also 0, gives null and a dash. A rise late on the evening
    /// before still shows.
    /// </summary>
    public override string? TimeText(double jd, string superscript) => jd < DayFrom.Jd - 1 ? null
        : new Href(0, new Message(AstroDateFormatter.FormatTime(new AstroDate(jd, Zone), DateTimeFormatterStyle.Short) + superscript)).Phrase();

    /// <summary>Today and tomorrow are those of the real clock.</summary>
    public override string DateText(AstroDate date)
    {
        // NowJd rather than FromParam, whose moment may be another day; the base class renews it
        // after midnight.
        var today = new AstroDate(NowJd, Zone).Date;
        return IsSame(date, today) ? Localization.Localize("COMMON_TODAY", "common")
            : IsSame(date, today.AddDays(1))
                ? Localization.Localize("COMMON_TOMORROW", "common")
                : new TimePhraseFactory.AstroDateComponents(new(NowJd, FromParam)).YearConsideredDate(date, DateTimeFormatterStyle.Medium);

        static bool IsSame(AstroDate a, AstroDate b) => (a.Year, a.Month, a.Day) == (b.Year, b.Month, b.Day);
    }

    public override Control? CreateItem(int section, int index)
    {
        if (base.CreateItem(section, index) is not PassesInfoItem row)
            return null;
        // The handlers keep this pass, not the index, so a tap means what the row shows even if
        // the list has changed since.
        var pass = Appearances[index];
        row.BeginClicked = _ => Raise(TimeClicked, pass.Rise, NotificationType.Object_Rise);
        row.BeginLongPressed = _ => Raise(TimeLongPressed, pass.Rise, NotificationType.Object_Rise);
        row.MaxClicked = _ => Raise(TimeClicked, pass.Max, NotificationType.Object_Max);
        row.MaxLongPressed = _ => Raise(TimeLongPressed, pass.Max, NotificationType.Object_Max);
        row.EndClicked = _ => Raise(TimeClicked, pass.Set, NotificationType.Object_Set);
        row.EndLongPressed = _ => Raise(TimeLongPressed, pass.Set, NotificationType.Object_Set);
        // After the handlers, whose present values it binds.
        row.InitHrefs();
        return row;
    }

    public override void OnLayout()
    {
        if (_scrollToBegin)
            ScrollToPos(0, false, false);
        _scrollToBegin = false;
        base.OnLayout();
        if (ShortBackground is { } ground && ground.SceneObject.Active != IsMessageShown)
            ground.SceneObject.Active = IsMessageShown;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _scrollToBegin = true;
    }

    private void Raise(ObjectTimeClickedHandler? handler, double jd, NotificationType type) => handler?.Invoke(SkyObject!, new(jd, FromParam), type);
}
