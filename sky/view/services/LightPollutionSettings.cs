using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Settings;

/// <summary>Keeps the light pollution of the settings at what is known of the user's place.</summary>
public sealed class LightPollutionSettings : Component
{
    private const double SamePlaceMetres = 1000;

    private IObservingConditionProvider? _conditions;
    private ILocationProvider? _place;
    private Location? _lastPlace;

    // The sky has to be there: it knows the place.
    protected override void OnStart()
    {
        _conditions = ServiceInitializer.Instance<IObservingConditionProvider>();
        _place = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        _conditions?.StargazingConditionUpdated += TakeOver;
        _place?.CurrentLocationChanged += Move;
        _lastPlace = _place?.CurrentLocation;

        // Without a server nobody will ever tell.
        if (_conditions != null && _lastPlace != null)
            TakeOver(_conditions, Today(_lastPlace), true);
    }

    protected override void OnDestroy()
    {
        _conditions?.StargazingConditionUpdated -= TakeOver;
        _place?.CurrentLocationChanged -= Move;
    }

    private static bool IsSamePlace(Location? a, Location? b) => a != null && b != null && Location.Distance(a, b) <= SamePlaceMetres;

    private void Move(Location place)
    {
        if (_conditions == null || SkyScreen.IsUsed || IsSamePlace(_lastPlace, place))
            return;
        _lastPlace = place;
        TakeOver(_conditions, Today(place), true);
    }

    private SkyParams Today(Location place) => new(TimeUtils.StartOfToday(_place!.TimeZone), place, _place.TimeZone);

    // Others ask about other places too, and not every answer has a figure.
    private void TakeOver(IObservingConditionProvider conditions, SkyParams param, bool isKnown)
    {
        if (!isKnown || SkyScreen.IsUsed || !IsSamePlace(param.Location, _place?.CurrentLocation))
            return;
        if (conditions.StargazingCondition(param)?.LightPollution is { } value && ServiceInitializer.Instance<ISkySettings>() is { } settings)
            settings.LightPollution.Value = (float)value;
    }
}
