using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an event: its icon, its name, what takes part, when it is, and what it takes to see it.</summary>
/// <remarks>Set the handlers first, then call Init. The texts come with the next layout.</remarks>
public class EventCell : Control
{
    // From the template.
    public FavoriteCell? FavoriteCell { get; set; }
    public Control? Content { get; set; }
    public Sprite? EyeIcon { get; set; }
    public Sprite? BinocularIcon { get; set; }
    public Sprite? TelescopeIcon { get; set; }
    public CompositeIcon? CalendarEventIcon { get; set; }
    public Button? TargetButton { get; set; }
    public Button? CellFrameButton { get; set; }
    public EventCellTextsControl? TextsControl { get; set; }

    /// <summary>Between this row and the next.</summary>
    public Control? Separator { get; set; }

    /// <summary>Points of a row that its content leaves free below.</summary>
    public float ContentBorder => Content?.BorderMin.Y ?? 0;
    public EventSelectedHandler? ViewInSkyClicked { get; set; }
    public EventSelectedHandler? ItemSelected { get; set; }
    public EventTimeClickedHandler? TimeClicked { set => TextsControl?.TimeClicked = value; }
    public EventTimeClickedHandler? TimeLongPressed { set => TextsControl?.TimeLongPressed = value; }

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
        TextsControl?.Init(calendarEvent, dataFormatter, nowParam, commentText, nameTextColorTag);
        if (nowParam.Location != null)
            ShowHours(calendarEvent, nowParam, navigator);
        CalendarEventIcon?.Init(ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(calendarEvent, objects, nowParam));
        TargetButton?.OnButtonClick = _ => ViewInSkyClicked?.Invoke(calendarEvent);
        TargetButton?.SceneObject.Active = !calendarEvent.ConcernsOnlyEarth();
        CellFrameButton?.OnButtonClick = _ => ItemSelected?.Invoke(calendarEvent);
        UpdateMagnitudeIcons(calendarEvent, objects, magnitudeParam, navigator);
    }

    public void UpdateMagnitudeIcons(CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator)
    {
        VisibilityMarks.Show(EyeIcon, BinocularIcon, TelescopeIcon, calendarEvent.Visibility(objects, param, navigator));
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <summary>What people go out to see tells where it isn't seen. All else keeps its exact minute there.</summary>
    private void ShowHours(CalendarEvent calendarEvent, SkyParams place, INavigator navigator)
    {
        if (calendarEvent.Type.Kind().IsReminded && EventsHere.Of(calendarEvent, place, navigator) is var here
            && (calendarEvent.IsToldByPlace() || (!here.IsSeen && calendarEvent.Type != CalendarEventType.FullMoon)))
            TextsControl?.ShowHours(here);
    }

    /// <summary>Gives the pictures back.</summary>
    public void Clear() => CalendarEventIcon?.Clear();
}
