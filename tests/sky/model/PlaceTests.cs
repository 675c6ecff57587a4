using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The place from which the sky is seen, and what is left of it at the next start.</summary>
public sealed class PlaceTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_new_installation_stands_in_Greenwich_and_knows_that_nobody_chose_it()
    {
        var place = Start();
        Assert.Equal((51.48, 0), (place.CurrentLocation.Latitude, place.CurrentLocation.Longitude));
        Assert.False(place.LocationIsDetermined);
    }

    [Fact]
    public void A_typed_place_comes_back_to_the_last_digit()
    {
        var typed = new Location(-24.6275, -70.4042, 2635, "America/Santiago", Location.Type.User);
        Start().CurrentLocation = typed;
        Assert.Equal(typed, Start().CurrentLocation);
    }

    [Fact]
    public void A_chosen_city_comes_back_in_the_language_of_the_interface()
    {
        Assert.SkipUnless(Folders.Locate("Localization/de_iso.strings") != null, "The names of countries aren't built yet.");
        var place = Start();
        var changes = 0;
        place.CurrentLocationChanged += _ => changes++;
        var tokyo = City("Tokyo", "JP");
        place.CurrentLocation = tokyo;
        place.CurrentLocation = tokyo;
        Assert.Equal(1, changes);

        Localization.ActiveLanguage = "de";
        var again = Start();
        Assert.Equal("Asia/Tokyo", again.TimeZone.Id);
        Assert.Equal("Tokio", again.CurrentLocation.Name);
        Assert.Equal("Tokio, Japan", again.CurrentLocation.FormatLocation());
        Assert.True(again.LocationIsDetermined);
        foreach (var (language, name) in new[] { ("ja", "東京、日本"), ("zh_CN", "东京，日本") })
        {
            Localization.ActiveLanguage = language;
            Assert.Equal(name, Start().CurrentLocation.FormatLocation());
        }
    }

    [Fact]
    public void A_city_that_is_gone_leaves_its_coordinates_and_its_zone()
    {
        Start().CurrentLocation = new Location(99999999, "Atlantis", "atlantis", "Asia/Tokyo", "JP", 35.5, 139.5, 10);
        var place = Start();
        Assert.Equal((35.5, 139.5, "Asia/Tokyo"), (place.CurrentLocation.Latitude, place.CurrentLocation.Longitude, place.TimeZone.Id));
    }

    [Theory]
    [InlineData(50, 14, float.NaN, 50, 0)]
    [InlineData(50, 14, float.PositiveInfinity, 50, 0)]
    [InlineData(91, 14, 100, 51.48, 50)]
    [InlineData(50, -181, 100, 51.48, 50)]
    [InlineData(float.NaN, 14, 100, 51.48, 50)]
    public void A_stored_place_off_the_globe_is_none(float latitude, float longitude, float altitude, double found, double height)
    {
        PreferencesEx.SetFloat("Location.Latitude", latitude);
        PreferencesEx.SetFloat("Location.Longitude", longitude);
        PreferencesEx.SetFloat("Location.Altitude", altitude);
        var place = Start().CurrentLocation;
        Assert.Equal((found, height), (place.Latitude, place.Altitude));
    }

    [Theory]
    [InlineData(51.48, 0, "Europe/London")]
    [InlineData(40.7, -74, "America/New_York")]
    [InlineData(-31.55, 159.08, "Australia/Lord_Howe")]
    [InlineData(28.6, 77.2, "Asia/Kolkata")]
    [InlineData(35.5, 12.61, "Europe/Rome")]
    [InlineData(65.85, 24.15, "Europe/Helsinki")]
    public void Typed_coordinates_find_their_zone(double latitude, double longitude, string zone)
    {
        var place = Start();
        place.CurrentLocation = new Location(latitude, longitude, 0);
        Assert.Equal(zone, place.TimeZone.Id);
    }

    [Fact]
    public void A_zone_that_nobody_knows_is_universal_time()
    {
        var place = Start();
        using var log = new LogLines();
        place.CurrentLocation = new Location(10, 10, 0, "Europe/Atlantis", Location.Type.User);
        Assert.Equal("UTC", place.TimeZone.Id);
        Assert.Single(log.Errors, line => line.Contains("time zone", StringComparison.Ordinal));
    }

    [Fact]
    public void The_nearest_city_may_lie_beyond_the_date_line()
    {
        var place = Start();
        Assert.Equal("Labasa", place.NearestLocation(new Location(-16.5, -179.9, 0), 100_000, "en")?.Name);
        Assert.Null(place.NearestLocation(new Location(-16.5, -179.9, 0), 10_000, "en"));
        Assert.Null(place.NearestLocation(new Location(), 0, "en"));
    }

    [Fact]
    public void Without_any_city_a_place_is_called_by_its_coordinates()
    {
        using (var empty = new SQLiteConnection(Path.Combine(Folders.Persistent, $"locations{Versions.Version}.sqlite")))
        {
            foreach (var table in new[] { "Location", "LocationTranslations", "LocationTranslationsSortIds" })
                empty.Execute($"CREATE TABLE {table} (id INTEGER, Search TEXT)");
        }
        Assert.Null(Start().NearestLocation(new Location(50, 14, 0), 30_000, "en"));
    }

    [Fact]
    public void A_borrowed_place_is_seen_by_all_and_stored_by_nobody()
    {
        var place = Start();
        var tokyo = City("Tokyo", "JP");
        place.CurrentLocation = tokyo;
        place.Borrow(new Location(-33.87, 151.21, 0));
        Assert.Equal("Australia/Sydney", place.TimeZone.Id);
        Assert.Equal("Asia/Tokyo", Start().TimeZone.Id);
        place.GiveBack();
        Assert.Equal(tokyo, place.CurrentLocation);
    }

    /// <summary>By the name of the zone, by its beginning, by size, by the zone's other spelling; and where nobody lives, London.</summary>
    [Theory]
    [InlineData("Europe/Berlin", "Berlin")]
    [InlineData("America/New_York", "New York City")]
    [InlineData("Asia/Qatar", "Doha")]
    [InlineData("Atlantic/Azores", "Ponta Delgada")]
    [InlineData("Asia/Calcutta", "Kolkata")]
    [InlineData("Europe/Kiev", "Kyiv")]
    [InlineData("Europe/Oslo", "Oslo")]
    [InlineData("America/Metlakatla", "Anchorage")]
    [InlineData("Antarctica/Troll", "London")]
    [InlineData("UTC", "London")]
    [InlineData("", "London")]
    public void A_time_zone_has_its_city(string zone, string city) => Assert.Equal(city, ZoneCity.Find(LocationsDB.Instance, zone, "en")?.Name);

    private static LocationProvider Start() => new SceneObject("Place").Add<LocationProvider>();
    private static Location City(string name, string country) =>
        Start().Locations("en")!.Where(city => city.Name == name && city.Country == country).MaxBy(city => city.Population)!;
}
