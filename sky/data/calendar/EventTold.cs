namespace Ostrel.Sky.SkyCalculator;

/// <summary>What is told of the time of an event.</summary>
public enum EventTold
{
    /// <summary>The minute.</summary>
    Moment,

    /// <summary>The minute; in a list that is shared only its day, since it looks the same for nights.</summary>
    MomentOrDay,

    /// <summary>From when to when.</summary>
    Hours,

    /// <summary>Days, never hours.</summary>
    Days,
}
