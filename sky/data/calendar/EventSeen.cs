namespace Ostrel.Sky.SkyCalculator;

/// <summary>How it is found out when a place sees an event.</summary>
public enum EventSeen
{
    /// <summary>In the dark hours nearest to its moment in which all its objects are high enough.</summary>
    ByNight,

    /// <summary>The same for the night with which its day ends.</summary>
    InItsNight,

    /// <summary>While the Sun is up.</summary>
    ByDay,

    /// <summary>All day, wherever its objects are.</summary>
    AllDay,

    /// <summary>From the first to the last night in which a radiant is up.</summary>
    ForSeason,

    /// <summary>Each place sees an eclipse of the Moon as long as the Moon is up.</summary>
    LunarEclipse,

    /// <summary>Each place sees another part of the Sun covered, or none.</summary>
    SolarEclipse,

    /// <summary>Where the Moon passes before it.</summary>
    Occultation,

    /// <summary>Nobody sees it.</summary>
    Never,

    /// <summary>It isn't sought in the sky. Whether its objects are seen is judged by its moment.</summary>
    Unsought,

    /// <summary>It was worked out for the place, and is these hours itself.</summary>
    Pass,
}
