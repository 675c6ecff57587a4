namespace Ostrel.NoctovaPro;

/// <summary>The services of the program, in the order in which they are built: each one after all that it asks for while it is made.</summary>
internal static class StartUp
{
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
            typeof(Ostrel.DeviceFPSQuality),
            typeof(Ostrel.Accessibility),
            typeof(Ostrel.DeviceCamera),
            typeof(Ostrel.NoctovaPro.NxAudio),
            typeof(Ostrel.NoctovaPro.Settings.AppSettings),
            typeof(Ostrel.Effects),
            typeof(Ostrel.MaterialsContainer),
            typeof(Ostrel.Service.Media.CacheMediaDataProvider),
            typeof(Ostrel.NoctovaPro.NavigationManager)),
        InitializerGroup.Of("Sky",
            typeof(Ostrel.Initializer.SolarPathsInitializer),
            typeof(Ostrel.Sky.SkyObjectsDataProvider),
            typeof(Ostrel.Sky.SkyObjectsInfoProvider),
            typeof(Ostrel.Sky.SkyObjectIconLoader),
            typeof(Ostrel.Sky.IconInfoProvider),
            typeof(Ostrel.Sky.ElementIcons),
            typeof(Ostrel.Sky.Calendar.CalendarDataProvider),
            typeof(Ostrel.Sky.Media.SkyMediaProvider),
            typeof(Ostrel.Sky.NxProTimeManager),
            typeof(Ostrel.Sky.SkyInfoState),
            typeof(Ostrel.Sky.TrajectoryManager),
            typeof(Ostrel.Orvid.OrvidSwitcher),
            typeof(Ostrel.NoctovaPro.Core.Objects),
            typeof(Ostrel.NoctovaPro.Initializers.ObjectsInitializer),
            typeof(Ostrel.NoctovaPro.SpaceCaptureManager)),
        InitializerGroup.Of("InputInitializerGroup",
            typeof(Ostrel.InputCapture.DefaultInputManager)),
    ];

    /// <summary>Once the sky stands.</summary>
    public static InitializerGroup AfterTheSky { get; } = InitializerGroup.Of("AfterTheSky",
        typeof(Ostrel.NoctovaPro.Initializers.CalendarInitializer),
        typeof(Ostrel.NoctovaPro.Initializers.ServerObjectsProviderInitializer),
        typeof(Ostrel.NoctovaPro.Info.SkyMediaProviderInitializer));
}
