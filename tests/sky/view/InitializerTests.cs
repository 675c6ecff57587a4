using Ostrel.NoctovaPro.Info;
using Ostrel.NoctovaPro.Initializers;
using Ostrel.NoctovaPro.Search;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the services around the sky are told once it stands.</summary>
public sealed class InitializerTests
{
    [Fact]
    public void Calendar_lists_and_pictures_are_told_how_to_serve_the_sky()
    {
        using var sky = new RunningSky(2460310.5);
        var services = new Services();
        // Each may be missing.
        Begin();
        ServiceInitializer.RegisterInstance(services);
        Begin();
        Assert.Equal((1, sky.Core.LocationProvider.TimeZone), (services.Updates, services.TimeZone));
        sky.Core.LocationProvider.CurrentLocation = new Location(35.68, 139.69, 0, "Asia/Tokyo", Location.Type.User);
        Assert.Equal((1, 9), (services.Updates, services.TimeZone!.GetUtcOffset(2460310.5).Hours));
        Assert.Equal(["favoriteObjects", "featuredObjects", "recentObjects", "newsFeedObjects"], services.Tags);
        Assert.Equal([SkyObjectMediaType.InfoCard, SkyObjectMediaType.Hint, SkyObjectMediaType.Sky], services.SkyObjectMediaTypes);
        Assert.Equal([CalendarEventMediaType.InfoCard, CalendarEventMediaType.Scheme, CalendarEventMediaType.Map, CalendarEventMediaType.MapOverlay],
            services.CalendarEventMediaTypes);
    }

    private static void Begin()
    {
        _ = new CalendarInitializer();
        _ = new ServerObjectsProviderInitializer();
        _ = new SkyMediaProviderInitializer();
    }

    private sealed class Services : ICalendarDataProvider, IServerObjectsProvider, ISkyMediaProvider
    {
        public int Updates { get; private set; }
        public string[] Tags { get; private set; } = [];
        public AstronomyTimeZoneInfo? TimeZone { get; set; }
        public SkyObjectMediaType[] SkyObjectMediaTypes { get; set; } = [];
        public CalendarEventMediaType[] CalendarEventMediaTypes { get; set; } = [];
        public event CalendarDataUpdatedEventHandler? CalendarDataUpdated { add { } remove { } }
        public void Update() => Updates++;
        public List<CalendarEvent> GetEvents() => [];
        public CalendarEvent? GetEvent(string? id) => null;
        public List<CalendarEvent> GetEvents(double jd, bool startDuringPeriod) => [];
        public List<CalendarEvent> GetEvents(double jd, double jdPeriod, bool startDuringPeriod) => [];
        public List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, double jd, double jdPeriod, bool startDuringPeriod) => [];
        public void Register(string[] tags) => Tags = tags;
        public void RequestObjects(string tag, ServerObjects serverObjects) { }

        public void RequestMedia(SkyObject? skyObject, SkyObjectMediaCompletionHandler? completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound,
            NoSkyObjectMediaFoundHandler? noRemoteMediaFound)
        { }

        public void RequestMedia(SkyObject? skyObject, SkyObjectMediaType mediaType,
            SkyObjectMediaCompletionHandler? completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound,
            NoSkyObjectMediaFoundHandler? noRemoteMediaFound)
        { }

        public void RequestMedia(CalendarEvent? e, CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
            NoCalendarEventMediaFoundHandler? noRemoteMediaFound)
        { }

        public void RequestMedia(CalendarEvent? e, CalendarEventMediaType mediaType,
            CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
            NoCalendarEventMediaFoundHandler? noRemoteMediaFound)
        { }
    }
}
