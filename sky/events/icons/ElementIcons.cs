using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>The icons by which screens are known on the way back.</summary>
public sealed class ElementIcons : Component
{
    private const float Size = 20;

    public Template? SkyTemplate { get; set; } = Icon("sky");
    public Template? MenuTemplate { get; set; } = Icon("menu");
    public Template? SettingsMenuTemplate { get; set; } = Icon("settings");
    public Template? GeneralMenuTemplate { get; set; } = Icon("settings");
    public Template? ToolsMenuTemplate { get; set; } = Icon("tools");
    public Template? SkyMenuTemplate { get; set; } = Icon("constellation");
    public Template? LocationTemplate { get; set; } = Icon("location");
    public Template? CalibrationTemplate { get; set; } = Icon("compass");
    public Template? NotificationsTemplate { get; set; } = Icon("bell");
    public Template? CreditsTemplate { get; set; } = Icon("info");
    public Template? SearchTemplate { get; set; } = Icon("search");
    public Template? VisibleTonightTemplate { get; set; } = Icon("telescope");
    public Template? CalendarTemplate { get; set; } = Icon("calendar");
    public Template? PassesTemplate { get; set; } = Icon("list");
    public Template? NewsFeedTemplate { get; set; } = Icon("news");
    public Template? NewsCardTemplate { get; set; } = Icon("news");
    public Template? TutorialsTemplate { get; set; } = Icon("lessons");
    public Template? InstructionsTemplate { get; set; } = Icon("help");
    public Template? FavoritesTemplate { get; set; } = Icon("star-on");
    public Template? LocationCoordinate { get; set; } = Icon("locate");
    public Template? TopicTemplate { get; set; } = Icon("bookmark");
    public Template? GalleryTemplate { get; set; } = Icon("photo");
    public Template? PictureTemplate { get; set; } = Icon("photo");
    public TypeIconLoader objectTypeIconLoader { get; set; } = TypeIconLoader.Objects;
    public TypeIconLoader eventTypeIconLoader { get; set; } = TypeIconLoader.Events;

    /// <param name="tag">Name of the panel's class. Cards have none: they show the icon of their object or event.</param>
    public Template? GetPanelIconTemplate(string? tag) => tag switch
    {
        "IntroPanel" or "LocationCheckerPanel" => SkyTemplate,
        "MainMenu" => MenuTemplate,
        "SettingsMenu" => SettingsMenuTemplate,
        "GeneralMenu" => GeneralMenuTemplate,
        "ToolsMenu" => ToolsMenuTemplate,
        "SkyMenu" => SkyMenuTemplate,
        "LocationPickPanel" => LocationTemplate,
        "CalibrationPanel" => CalibrationTemplate,
        "NotificationsPanel" => NotificationsTemplate,
        "CreditsMenu" => CreditsTemplate,
        "HelpMenu" or "HelpPage" => InstructionsTemplate,
        "SearchPanel" => SearchTemplate,
        "VisibleTonightView" => VisibleTonightTemplate,
        "CalendarPanel" => CalendarTemplate,
        "PassesView" or "ConnectedObjectsView" or "ConnectedEventsView" => PassesTemplate,
        "NewsFeedPanel" => NewsFeedTemplate,
        "NewsInfoCard" => NewsCardTemplate,
        "TutorialsPanel" => TutorialsTemplate,
        "InstructionsPanel" => InstructionsTemplate,
        "FavoritesView" => FavoritesTemplate,
        "LocationCoordinatePanel" => LocationCoordinate,
        "TopicView" => TopicTemplate,
        "PhotoGalleryView" => GalleryTemplate,
        "PhotoView" => PictureTemplate,
        _ => null,
    };

    public Template? GetPanelIconTemplate<T>() => GetPanelIconTemplate(typeof(T).Name);
    public Template? GetPanelIconTemplate(SkyObject? skyObject) =>
        skyObject == null ? null : objectTypeIconLoader.GetLargeTypeIconTemplate(skyObject.TypeIcon());
    public Template? GetPanelIconTemplate(CalendarEvent? calendarEvent) =>
        calendarEvent == null ? null : eventTypeIconLoader.GetLargeTypeIconTemplate(calendarEvent.Type.ToString());

    private static Template Icon(string name) => TypeIconLoader.TemplateOf(name, Size);
}
