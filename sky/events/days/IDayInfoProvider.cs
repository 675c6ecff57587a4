namespace Ostrel.Sky.Calendar;

/// <summary>What the calendar tells about one local day at one place.</summary>
/// <remarks>Main thread. Answers may come later, never after <see cref="Reset"/>; each brings back the day that was asked for.</remarks>
public interface IDayInfoProvider
{
    /// <summary>All that begin on that day, or are seen on it beside each other, except meteor showers. Answers at once.</summary>
    void GetEvents(SkyParams param, EventsCompletionHandler? completion);

    /// <summary>Those active on that day, each in the lane that it keeps to its last day. Answers at once.</summary>
    void GetMeteorShowers(SkyParams param, MeteorShowersCompletionHandler? completion);
    void GetMoonInfo(SkyParams param, MoonInfoCompletionHandler? completion);
    void GetMoonFullInfo(SkyParams param, MoonFullInfoCompletionHandler? completion);
    void GetVisibilityInfo(SkyParams param, VisibilityInfoCompletionHandler? completion);

    /// <summary>Forgets all that was worked out: the place has changed.</summary>
    void Reset();
}
