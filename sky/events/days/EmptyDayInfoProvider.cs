/*
 * Answers each question inside the call itself, handing back the caller's own param with a fixed
 * blank value; a null completion is skipped.
 */
namespace Ostrel.Sky.Calendar;

/// <summary>Knows nothing of any day, and says so at once. No screen uses it.</summary>
public sealed class EmptyDayInfoProvider : IDayInfoProvider
{
    public void GetEvents(SkyParams param, EventsCompletionHandler? completion) => completion?.Invoke(param, []);
    public void GetMeteorShowers(SkyParams param, MeteorShowersCompletionHandler? completion) => completion?.Invoke(param, []);
    public void GetMoonInfo(SkyParams param, MoonInfoCompletionHandler? completion) => completion?.Invoke(param, new(MoonPhase.New, 0, 0));
    /// <summary>
    /// Appearances is set because a default struct would leave that list null.
    /// </summary>
    public void GetMoonFullInfo(SkyParams param, MoonFullInfoCompletionHandler? completion) =>
        completion?.Invoke(param, new() { Summary = new(MoonPhase.New, 0, 0), Appearances = [] });
    /// <summary>
    /// In the default, EarlySunset and LateSunrise are 0: neither happens.
    /// </summary>
    public void GetVisibilityInfo(SkyParams param, VisibilityInfoCompletionHandler? completion) => completion?.Invoke(param, default);
    public void Reset() { }
}
