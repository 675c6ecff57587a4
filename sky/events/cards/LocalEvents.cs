using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>In which hours events are seen from the observer's place. Each is worked out once, for all cards, until the place changes.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class LocalEvents
{
    private static readonly Dictionary<CalendarEvent, EventVisibility.Info?> Known = [];
    private static Location? _place;
    private static AstronomyTimeZoneInfo? _timeZone;

    private static Calculator? _here;

    private readonly EventVisibility _visibility;

    static LocalEvents() => Engine.OnReset(() =>
    {
        Known.Clear();
        (_place, _timeZone, _here) = (null, null, null);
    });

    /// <param name="containerName">Names the card.</param>
    public LocalEvents(string containerName, Calculator calculator) => _visibility = new(containerName, calculator);

    /// <summary>The Sun alone is no eclipse: its shadow must come here too.</summary>
    public static bool IsShadowSeenHere(CalendarEvent eclipse)
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return true;
        _here ??= new(new SkyObjectCache());
        _here.SetLocation(sky.LocationProvider.CurrentLocation, sky.LocationProvider.TimeZone, sky.Navigator);
        return new LocalEvents("EventCell", _here)[eclipse] != null;
    }

    /// <summary>Null when it isn't seen there.</summary>
    public EventVisibility.Info? this[CalendarEvent e]
    {
        get
        {
            var calculator = _visibility.Calculator;
            if (_place != calculator.Location || !Equals(_timeZone, calculator.TimeZoneInfo))
            {
                Known.Clear();
                (_place, _timeZone) = (calculator.Location, calculator.TimeZoneInfo);
            }

            if (!Known.TryGetValue(e, out var info))
                Known[e] = info = _visibility.Calc(e);
            return info;
        }
    }
}
