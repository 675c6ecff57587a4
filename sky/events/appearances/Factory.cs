using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Appearances;

public static class Factory
{
    public static IAppearancesProvider GetProvider(SkyObject? skyObject, INavigator? navigator, SkyObject? sun) =>
        Satellite.Of(skyObject) is { } satellite
            ? new SatelliteAppearancesProvider(satellite, navigator, sun)
            : new AppearancesProvider(skyObject, navigator, sun);
}
