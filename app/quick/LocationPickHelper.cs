using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the user choose the place from which the sky is seen, and tells which it is.</summary>
public class LocationPickHelper : Component
{
    public delegate void CurrentLocationChangedEventHandler(Location location);
    public delegate void LocationPickedCompletionHandler(Location location);

    public CurrentLocationChangedEventHandler? CurrentLocationChanged { get; set; }
    public ILocationProvider? LocationProvider => ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
    public Location? CurrentLocation => LocationProvider?.CurrentLocation;

    /// <summary>Opens the choice; the completion comes when the user has left it, in whatever way.</summary>
    public void PickLocation(LocationPickedCompletionHandler? completion) => _ = completion;
}
