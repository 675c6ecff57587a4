using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>The icons by which panels are known on the way back.</summary>
public sealed class ElementIcons : Component
{
    public Template? SkyTemplate { get; set; }
    public Template? MenuTemplate { get; set; }
    public Template? SettingsMenuTemplate { get; set; }
    public Template? GeneralMenuTemplate { get; set; }
    public Template? ToolsMenuTemplate { get; set; }
    public Template? SkyMenuTemplate { get; set; }
    public Template? LocationTemplate { get; set; }
    public Template? CalibrationTemplate { get; set; }
    public Template? NotificationsTemplate { get; set; }
    public Template? CreditsTemplate { get; set; }
    public Template? SearchTemplate { get; set; }
    public Template? VisibleTonightTemplate { get; set; }
    public Template? CalendarTemplate { get; set; }
    public Template? PassesTemplate { get; set; }
    public Template? NewsFeedTemplate { get; set; }
    public Template? NewsCardTemplate { get; set; }
    public Template? TutorialsTemplate { get; set; }
    public Template? InstructionsTemplate { get; set; }
    public Template? FavoritesTemplate { get; set; }
    public Template? LocationCoordinate { get; set; }
    public Template? TopicTemplate { get; set; }
    public Template? GalleryTemplate { get; set; }
    public Template? PictureTemplate { get; set; }
    public TypeIconLoader objectTypeIconLoader { get; set; } = new();
    public TypeIconLoader eventTypeIconLoader { get; set; } = new();

    /// <param name="tag">Name of the panel's class; null for a card, which shows the icon of its object or event.</param>
    public Template? GetPanelIconTemplate(string? tag) => null;
    public Template? GetPanelIconTemplate<T>() => GetPanelIconTemplate(typeof(T).Name);
    public Template? GetPanelIconTemplate(SkyObject? skyObject) => null;
    public Template? GetPanelIconTemplate(CalendarEvent? calendarEvent) => null;
}
