using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an event: its icon, its name, what takes part, when it is, and what it takes to see it.</summary>
/// <remarks>Set the handlers first, then call Init. The texts come with the next layout.</remarks>
public class EventCell : Control
{
    // From the template.
    public FavoriteCell? FavoriteCell { get; set; }
    public Control? content { get; set; }
    public Sprite? eyeIcon { get; set; }
    public Sprite? binocularIcon { get; set; }
    public Sprite? telescopeIcon { get; set; }
    public CompositeIcon? calendarEventIcon { get; set; }
    public Button? targetButton { get; set; }
    public Button? cellFrameButton { get; set; }
    public EventCellTextsControl? textsControl { get; set; }

    /// <summary>Between this row and the next.</summary>
    public Control? separator { get; set; }

    /// <summary>Points of a row that its content leaves free below.</summary>
    public float ContentBorder => content?.BorderMin.Y ?? 0;
    public EventSelectedHandler? ViewInSkyClicked { get; set; }
    public EventSelectedHandler? ItemSelected { get; set; }
    public EventTimeClickedHandler? TimeClicked { set => textsControl?.TimeClicked = value; }
    public EventTimeClickedHandler? TimeLongPressed { set => textsControl?.TimeLongPressed = value; }

    public void Init(CalendarEvent calendarEvent, DataFormatter dataFormatter, INavigator navigator,
        IObjects objects, SkyParams nowParam, string? commentText, string? nameTextColorTag) =>
        Init(calendarEvent, dataFormatter, navigator, objects, nowParam, calendarEvent.MagnitudeParam(nowParam), commentText, nameTextColorTag);

    /// <param name="nowParam">The moment from which days are named.</param>
    /// <param name="magnitudeParam">The moment for which the visibility marks hold.</param>
    /// <param name="nameTextColorTag">Of the names of the objects that take part.</param>
    public void Init(CalendarEvent calendarEvent, DataFormatter dataFormatter,
        INavigator navigator, IObjects objects, SkyParams nowParam, SkyParams magnitudeParam,
        string? commentText, string? nameTextColorTag)
    {
        Clear();
        textsControl?.Init(calendarEvent, dataFormatter, nowParam, commentText, nameTextColorTag);
        if (nowParam.Location != null)
            ShowHours(calendarEvent, nowParam, navigator);
        calendarEventIcon?.Init(ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(calendarEvent, objects, nowParam));
        targetButton?.OnButtonClick = _ => ViewInSkyClicked?.Invoke(calendarEvent);
        targetButton?.SceneObject.Active = !calendarEvent.ConcernsOnlyEarth();
        cellFrameButton?.OnButtonClick = _ => ItemSelected?.Invoke(calendarEvent);
        UpdateMagnitudeIcons(calendarEvent, objects, magnitudeParam, navigator);
    }

    public void UpdateMagnitudeIcons(CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator)
    {
        VisibilityMarks.Show(eyeIcon, binocularIcon, telescopeIcon, calendarEvent.Visibility(objects, param, navigator));
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <summary>A meeting keeps its exact minute where it isn't seen.</summary>
    private void ShowHours(CalendarEvent calendarEvent, SkyParams place, INavigator navigator)
    {
        if (calendarEvent.IsToldByPlace() && EventsHere.Of(calendarEvent, place, navigator) is var here && (here.IsSeen || calendarEvent.Type.DependsOnPlace()))
            textsControl?.ShowHours(here);
    }

    /// <summary>Gives the pictures back.</summary>
    public void Clear() => calendarEventIcon?.Clear();
}
