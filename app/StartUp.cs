namespace Ostrel.NoctovaPro;

/// <summary>The services of the program, in the order in which they are built: each one after all that it asks for while it is made.</summary>
internal static class StartUp
{
    public static IReadOnlyList<InitializerGroup> Groups { get; } =
    [
        new("Ground",
            "Ostrel.Initializer.PathsInitializer",
            "Ostrel.Initializer.CultureInitializer",
            "Ostrel.Dispatcher",
            "Ostrel.Initializer.MathInitializer",
            "Ostrel.NoctovaPro.Initializers.SupportedScalesProvider",
            "Ostrel.Orientation",
            "Ostrel.Initializer.AutoRotationInitializer",
            "Ostrel.AnalyticsSdkInitializer",
            "Ostrel.Analytics",
            "Ostrel.Service.Core.StatesProvider",
            "Ostrel.AppAnalytics",
            "Ostrel.Service.UpdateManager",
            "Ostrel.Initializer.NetworkInitializer",
            "Ostrel.Service.RemoteConfig",
            "Ostrel.Initializer.ConfigInitializer",
            "Ostrel.Service.Languages",
            "Ostrel.Initializer.LocalizationModifierInitializer",
            "Ostrel.DeviceFPSQuality",
            "Ostrel.Accessibility",
            "Ostrel.DeviceCamera",
            "Ostrel.NoctovaPro.NxAudio",
            "Ostrel.NoctovaPro.Settings.AppSettings",
            "Ostrel.Effects",
            "Ostrel.MaterialsContainer",
            "Ostrel.NoctovaPro.NavigationManager"),
        new("Sky",
            "Ostrel.Initializer.SolarPathsInitializer",
            "Ostrel.Sky.SkyObjectsDataProvider",
            "Ostrel.Sky.SkyObjectsInfoProvider",
            "Ostrel.Sky.SkyObjectIconLoader",
            "Ostrel.Sky.IconInfoProvider",
            "Ostrel.Sky.ElementIcons",
            "Ostrel.Sky.Calendar.CalendarDataProvider",
            "Ostrel.Sky.Media.SkyMediaProvider",
            "Ostrel.Sky.NxProTimeManager",
            "Ostrel.Sky.SkyInfoState",
            "Ostrel.Sky.TrajectoryManager",
            "Ostrel.Orvid.OrvidSwitcher",
            "Ostrel.NoctovaPro.Core.Objects",
            "Ostrel.NoctovaPro.Initializers.ObjectsInitializer"),
        new("InputInitializerGroup",
            "Ostrel.InputCapture.DefaultInputManager"),
    ];

    /// <summary>Once the sky stands.</summary>
    public static InitializerGroup AfterTheSky { get; } = new("AfterTheSky",
        "Ostrel.NoctovaPro.Initializers.CalendarInitializer",
        "Ostrel.NoctovaPro.Initializers.ServerObjectsProviderInitializer",
        "Ostrel.NoctovaPro.Info.SkyMediaProviderInitializer");
}
