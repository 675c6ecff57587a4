using System.Globalization;
using System.Runtime.CompilerServices;

namespace Ostrel.Sky;

/// <summary>Keeps the place over the program's end, and finds its time zone and the cities round it.</summary>
[Order(-600)]
public sealed class LocationProvider : Component, ILocationProvider, ICompassObserver
{
    private const string LocationTypeKey = "Location.Type";
    private const string LocationCityIdKey = "Location.CityId";
    private const string LocationLatitudeKey = "Location.Latitude";
    private const string LocationLongitudeKey = "Location.Longitude";
    private const string LocationAltitudeKey = "Location.Altitude";
    private const string LocationTimeZoneKey = "Location.TimeZone";

    // Latitude, longitude and altitude as they were typed: the numbers above are too short for that.
    private const string LocationExactKey = "Location.Exact";

    private (string Language, List<Location> Cities)? _localizedLocations;
    private (string Language, List<Location> Cities)? _sortedLocalizedLocations;
    private Location _currentLocation = new();
    private Location? _own;

    public event Action<Location>? CurrentLocationChanged;

    public bool UseDeviceLocation { get; set; }
    public AstronomyTimeZoneInfo TimeZone { get; private set; } = AstronomyTimeZoneInfo.Utc;
    public bool LocationIsDetermined => (_own ?? _currentLocation).Kind != Location.Type.Default;

    public Location CurrentLocation
    {
        get => _currentLocation;
        set
        {
            if (value == _currentLocation && _own == null)
                return;
            _own = null;
            Take(value);
            Save();
            CurrentLocationChanged?.Invoke(value);
        }
    }

    public void Borrow(Location location)
    {
        _own ??= _currentLocation;
        Move(location);
    }

    public void GiveBack()
    {
        if (_own is not { } own)
            return;
        _own = null;
        Move(own);
    }

    public void Load()
    {
        var type = (Location.Type)PreferencesEx.GetInt(LocationTypeKey);
        if (type == Location.Type.User
            && LocationsDB.Instance.GetLocation(PreferencesEx.GetInt(LocationCityIdKey, -1), Localization.ActiveLanguage) is { } city)
            Take(city);
        else if ((type != Location.Type.GPS || LocationManager.Instance?.IsLocationServiceAllowed == true)
            && PreferencesEx.GetFloat(LocationLatitudeKey, float.NaN) is >= -90 and <= 90 and var latitude
            && PreferencesEx.GetFloat(LocationLongitudeKey, float.NaN) is >= -180 and <= 180 and var longitude)
        {
            var altitude = PreferencesEx.GetFloat(LocationAltitudeKey);
            Take(Exact(latitude, longitude, float.IsFinite(altitude) ? altitude : 0, PreferencesEx.GetString(LocationTimeZoneKey), type));
        }
        else
            Take(new Location());
    }

    public IReadOnlyList<Location>? Locations(string? language)
    {
        if (string.IsNullOrEmpty(language))
            return null;
        if (_localizedLocations?.Language != language && LocationsDB.Instance.GetLocations(language) is { } cities)
            _localizedLocations = (language, cities);
        return _localizedLocations?.Language == language ? _localizedLocations.Value.Cities : null;
    }

    public Location? NearestLocation(Location? location, double maxDistance, string? language)
    {
        if (maxDistance <= 0 || location == null || string.IsNullOrEmpty(language))
            return null;
        if (_sortedLocalizedLocations?.Language != language)
        {
            if (Locations(language) is not { } cities)
                return null;
            _sortedLocalizedLocations = (language, Sort(cities));
        }
        return _sortedLocalizedLocations!.Value.Cities is { Count: > 0 } sorted ? Nearest(sorted, location, maxDistance) : null;
    }

    /// <summary>Reads the cities on a worker, so that the first <see cref="NearestLocation"/> doesn't hold up the picture.</summary>
    public async Task ReadCitiesAhead(string language)
    {
        if (_sortedLocalizedLocations?.Language == language)
            return;
        var cities = _localizedLocations?.Language == language ? _localizedLocations.Value.Cities : null;
        var (read, sorted) = await Task.Run(() =>
        {
            cities ??= LocationsDB.Instance.GetLocations(language);
            return (cities, Sort(cities));
        });
        (_localizedLocations, _sortedLocalizedLocations) = ((language, read), (language, sorted));
    }

    /// <summary>The IANA name of the zone in which a place lies.</summary>
    public static string CoordinateZoneId(Location location) => CoordinateZones.Find(location.Latitude, location.Longitude);

    /// <summary>The zone that a place names, or the one that its coordinates lie in.</summary>
    public static AstronomyTimeZoneInfo LocationTimeZone(Location location)
    {
        try
        {
            var id = location.Kind == Location.Type.GPS ? TimeUtils.CurrentTimeZoneName : location.TimeZone;
            return AstronomyTimeZoneInfo.FindSystemTimeZoneById(string.IsNullOrEmpty(id) ? CoordinateZoneId(location) : id);
        }
        catch (Exception e)
        {
            Log.Error($"LocationProvider.CurrentLocation: no time zone for location: {location}, exception: {e.Message}");
            return AstronomyTimeZoneInfo.Utc;
        }
    }

    protected override void OnCreate()
    {
        Load();
        LocationManager.Instance?.RequestLocation(userRequest: false);
    }

    protected override void OnEnable()
    {
        if (LocationManager.Instance is not { } manager)
            return;
        manager.OnLocationUpdated += FollowDevice;
        if (manager.CurrentLocation is { } found)
            FollowDevice(found);
        manager.AttachCompassListener(this);
    }

    protected override void OnDisable()
    {
        if (!LocationManager.HasInstance || LocationManager.Instance is not { } manager)
            return;
        manager.OnLocationUpdated -= FollowDevice;
        manager.DetachCompassListener(this);
    }

    private static List<Location> Sort(IEnumerable<Location> cities) => [.. cities.OrderBy(static city => city.Longitude)];

    // Walks from the place's longitude to both sides, and on at the other end of the list.
    [MethodImpl(EarlyCode.Whole)]
    private static Location? Nearest(List<Location> cities, Location location, double maxDistance)
    {
        var start = LowerBound(cities, location.Longitude);
        var (best, least) = ((Location?)null, maxDistance);
        foreach (var direction in (ReadOnlySpan<int>)[1, -1])
        {
            for (var step = direction > 0 ? 0 : 1; step <= cities.Count / 2; step++)
            {
                var city = cities[(((start + (direction * step)) % cities.Count) + cities.Count) % cities.Count];
                var distance = Location.Distance(city, location);
                if (distance <= least)
                    (best, least) = (city, distance);
                else if (Location.Distance(location, new Location(location.Latitude, city.Longitude, 0)) > maxDistance)
                    break;
            }
        }
        return best;
    }

    private static int LowerBound(List<Location> cities, double longitude)
    {
        var (low, high) = (0, cities.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (cities[middle].Longitude < longitude)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    /// <summary>The exact figures count as long as they belong to the short ones.</summary>
    private static Location Exact(float latitude, float longitude, float altitude, string? timeZone, Location.Type type)
    {
        var parts = (PreferencesEx.GetString(LocationExactKey) ?? "").Split(' ');
        var numbers = new double[3];
        for (var i = 0; i < numbers.Length; i++)
            if (parts.Length != numbers.Length || !double.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return new(latitude, longitude, altitude, timeZone, type);
        return (float)numbers[0] == latitude && (float)numbers[1] == longitude && (float)numbers[2] == altitude
            ? new(numbers[0], numbers[1], numbers[2], timeZone, type) : new(latitude, longitude, altitude, timeZone, type);
    }

    private void Move(Location location)
    {
        if (location == _currentLocation)
            return;
        Take(location);
        CurrentLocationChanged?.Invoke(location);
    }

    private void Take(Location location)
    {
        _currentLocation = location;
        UseDeviceLocation = location.Kind == Location.Type.GPS;
        TimeZone = LocationTimeZone(location);
    }

    private void Save()
    {
        PreferencesEx.SetFloat(LocationLatitudeKey, (float)_currentLocation.Latitude);
        PreferencesEx.SetFloat(LocationLongitudeKey, (float)_currentLocation.Longitude);
        PreferencesEx.SetFloat(LocationAltitudeKey, (float)_currentLocation.Altitude);
        PreferencesEx.SetString(LocationExactKey,
            string.Create(CultureInfo.InvariantCulture, $"{_currentLocation.Latitude:R} {_currentLocation.Longitude:R} {_currentLocation.Altitude:R}"));
        PreferencesEx.SetInt(LocationTypeKey, (int)_currentLocation.Kind);
        PreferencesEx.SetInt(LocationCityIdKey, _currentLocation.Id);
        PreferencesEx.SetString(LocationTimeZoneKey, _currentLocation.TimeZone ?? "");
        PreferencesEx.Save();
    }

    private void FollowDevice(Location location)
    {
        if (UseDeviceLocation)
            CurrentLocation = location;
    }
}
