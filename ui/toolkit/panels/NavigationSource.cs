namespace Ostrel;

/// <summary>From where the user came to a screen.</summary>
public enum NavigationSource
{
    None = 0,
    Button = 1,
    Item = 2,
    ObjectViewInSky = 3,
    EventViewInSky = 4,
    ObjectTime = 5,
    EventTime = 6,
    Tag = 7,

    /// <summary>The floating button.</summary>
    FLB = 8,
    Menu = 9,

    /// <summary>The caption of the selected object.</summary>
    Sky = 12,
    URL = 13,
    Push = 14,
    Intro = 15,
    List = 16,
    Spotlight = 17,
}
