using Ostrel.Service.Ads;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the ad networks begin, once the user has said whether advertisers may follow, on systems that ask for that.</summary>
internal static class AdTracking
{
    /// <param name="place">Where in the first pages the question was wanted, for the reports.</param>
    public static void Begin(string place)
    {
        if (!AppTracking.IsAvailable || AppTracking.Status != AppTracking.AuthorizationStatus.NotDetermined)
        {
            StartNetworks();
            return;
        }

        AppTracking.RequestStatus(answer =>
        {
            ServiceInitializer.Instance<IAggregator>()?.LogAppTracking(place, answer == AppTracking.AuthorizationStatus.Authorized, skipped: false);
            StartNetworks();
        });
    }

    private static void StartNetworks() => ServiceInitializer.Instance<GoogleNetworkInitializer>()?.Initialize();
}
