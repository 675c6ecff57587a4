/*
 * Lists the services by type and starts slow preparations ahead of them. Prepare comes first,
 * called by the engine through its options or else by NxProRunApplication in its first update. In
 * a later update NxProRunApplication hands Groups to a ServiceInitializer, and when the sky scene
 * has loaded it has AfterTheSky built by the same one. What stands in AfterTheSky is therefore not
 * there yet while the services of Groups are made.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The services of the program, in the order in which they are built: each one after all that it asks for while it is made.</summary>
internal static class StartUp
{
    /// <summary>
    /// Runs once, before the first use of a static member here, so the reset is registered before
    /// IsPrepared can become true. After a reset of the engine the flag is false again, and the
    /// next start prepares anew.
    /// </summary>
    static StartUp() => Engine.OnReset(static () => IsPrepared = false);

    /// <summary>
    /// Says that Prepare has been called, not that its work is done: the tasks may still be running
    /// when this is true. NxProRunApplication reads it so as not to begin the same work twice.
    /// </summary>
    public static bool IsPrepared { get; private set; }

    /// <summary>
    /// The place in the list matters, within a group and between groups. A service put above one
    /// that it asks for may go wrong without an error, since callers of ServiceInitializer.Instance
    /// often accept null: NxAudio, for one, just skips no track when RemoteConfig isn't there.
    /// NxProRunApplication makes a copy of the list, so the initializer doesn't share this one.
    /// </summary>
    public static IReadOnlyList<InitializerGroup> Groups { get; } =
    [
        InitializerGroup.Of("Ground",
            typeof(Ostrel.Initializer.PathsInitializer),
            typeof(Ostrel.Initializer.CultureInitializer),
            typeof(Ostrel.Dispatcher),
            typeof(Ostrel.Initializer.MathInitializer),
            typeof(Ostrel.NoctovaPro.Initializers.SupportedScalesProvider),
            typeof(Ostrel.Orientation),
            typeof(Ostrel.Initializer.AutoRotationInitializer),
            typeof(Ostrel.AnalyticsSdkInitializer),
            typeof(Ostrel.Analytics),
            typeof(Ostrel.Service.Core.StatesProvider),
            typeof(Ostrel.AppAnalytics),
            typeof(Ostrel.Service.UpdateManager),
            typeof(Ostrel.Initializer.NetworkInitializer),
            typeof(Ostrel.Service.RemoteConfig),
            typeof(Ostrel.Initializer.ConfigInitializer),
            typeof(Ostrel.Service.Languages),
            typeof(Ostrel.Initializer.LocalizationModifierInitializer),
            typeof(Ostrel.Initializer.CatalogueCheckInitializer),
            typeof(Ostrel.DeviceFPSQuality),
            typeof(Ostrel.Accessibility),
            typeof(Ostrel.DeviceCamera),
            typeof(Ostrel.NoctovaPro.NxAudio),
            typeof(Ostrel.NoctovaPro.Settings.AppSettings),
            typeof(Ostrel.Effects),
            typeof(Ostrel.MaterialsContainer),
            typeof(Ostrel.Service.Media.CacheMediaDataProvider),
            typeof(Ostrel.Service.Ads.GoogleNetworkInitializer),
            typeof(Ostrel.Service.Ads.AppLovinAdsInitializer),
            typeof(Ostrel.Service.Links.InternalLaunchManager),
            typeof(Ostrel.NoctovaPro.ExternalLaunchManager),
            typeof(Ostrel.NoctovaPro.NavigationManager),
            typeof(Ostrel.NoctovaPro.Aggregator)),
        InitializerGroup.Of("Sky",
            typeof(Ostrel.Initializer.SolarPathsInitializer),
            typeof(Ostrel.Sky.SkyObjectsDataProvider),
            typeof(Ostrel.Sky.SkyObjectsInfoProvider),
            typeof(Ostrel.Sky.SkyObjectIconLoader),
            typeof(Ostrel.Sky.IconInfoProvider),
            typeof(Ostrel.Sky.ElementIcons),
            typeof(Ostrel.Sky.Calendar.CalendarDataProvider),
            typeof(Ostrel.Service.NewsFeed.NewsFeedDataProvider),
            typeof(Ostrel.Service.NewsFeed.NewsProvider),
            typeof(Ostrel.Service.NewsFeed.NewsFeedTopicProvider),
            typeof(Ostrel.Sky.Calendar.ThreadDayInfoProvider),
            typeof(Ostrel.Sky.Media.SkyMediaProvider),
            typeof(Ostrel.Sky.NxProTimeManager),
            typeof(Ostrel.Sky.SkyInfoState),
            typeof(Ostrel.Sky.TrajectoryManager),
            typeof(Ostrel.NoctovaPro.SpaceCaptureManager),
            typeof(Ostrel.Orvid.ARGyroCompass),
            typeof(Ostrel.Orvid.OrvidSwitcher),
            typeof(Ostrel.Orvid.RealityPlane),
            typeof(Ostrel.NoctovaPro.Settings.RealityPlaneState),
            typeof(Ostrel.NoctovaPro.ExperienceProvider),
            typeof(Ostrel.NoctovaPro.Core.Objects),
            typeof(Ostrel.Sky.SkyCalculator.ForecastDataSource),
            typeof(Ostrel.NoctovaPro.ObservingCondition.ObservingConditionProvider),
            typeof(Ostrel.NoctovaPro.VisibleTonightDataProviderCached),
            typeof(Ostrel.NoctovaPro.PhotoEditor.Providers.DataProvider),
            typeof(Ostrel.NoctovaPro.Initializers.ObjectsInitializer),
            typeof(Ostrel.Sky.NxProSpotlightAggregator),
            typeof(Ostrel.Sky.CalendarMoonPhoto)),
        InitializerGroup.Of("InputInitializerGroup",
            typeof(Ostrel.InputCapture.DefaultInputManager)),
    ];

    /// <summary>Begins on workers with what the services will ask for, while the main thread still draws what comes before them.</summary>
    public static void Prepare()
    {
        // Set before the work begins, so whoever asks from here on leaves it alone. Prepare
        // doesn't look at the flag itself; a caller that may come second has to.
        IsPrepared = true;
        // Called on the caller's own thread, unlike the three below, which go to the thread pool.
        // None of those is waited for, and their results are dropped: they run only for what they
        // leave ready, so a service must still get the right answer when it asks before they are
        // done.
        Ostrel.Sky.SkyObjectsDB.Prepare();
        Task.Run(Ostrel.Astronomy.Planets.Theories.LunarElp82Orbit.Prepare);
        Task.Run(static () => AstronomyTimeZoneInfo.SystemTimeZones);
        Task.Run(static () => Edition.Text(""));
    }

    /// <summary>Once the sky stands.</summary>
    public static InitializerGroup AfterTheSky { get; } = InitializerGroup.Of("AfterTheSky",
        typeof(Ostrel.NoctovaPro.Initializers.CalendarInitializer),
        typeof(Ostrel.Service.Notification.NotificationScript),
        typeof(Ostrel.NoctovaPro.Notifications.NotificationProvider),
        typeof(Ostrel.NoctovaPro.Notifications.SkyObjectAutoNotificationProvider),
        typeof(Ostrel.NoctovaPro.SearchItemCache),
        typeof(Ostrel.NoctovaPro.Search.ServerObjectsProvider),
        typeof(Ostrel.NoctovaPro.Initializers.ServerObjectsProviderInitializer),
        typeof(Ostrel.NoctovaPro.FavoritesProvider),
        typeof(Ostrel.NoctovaPro.Search.FeaturedSearchProvider),
        typeof(Ostrel.NoctovaPro.RecentItemsProvider),
        typeof(Ostrel.NoctovaPro.Search.NewsObjectsInitializer),
        typeof(Ostrel.NoctovaPro.NxProSearchProvider),
        typeof(Ostrel.NoctovaPro.Info.SkyMediaProviderInitializer));
}
