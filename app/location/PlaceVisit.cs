using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Takes the sky to the place of a reminder or a photo. The user's place stays there when that is long forgotten, so it is told.</summary>
internal static class PlaceVisit
{
    // So far the device's own place may stray and still count as the same.
    private const double NearMetres = 50_000;

    // The whole sky has just changed, and that is where people look.
    public const float SecondsToFind = 2;

    /// <returns>Whether the sky is now that of another place.</returns>
    public static bool MoveTo(Location place, ILocationProvider here)
    {
        var current = here.CurrentLocation;
        if (place.Kind == Location.Type.User)
            here.CurrentLocation = place;
        else if (current.Kind == Location.Type.User || !AreNear(current, place))
            here.CurrentLocation = new(place.Latitude, place.Longitude, place.Altitude);
        return !AreNear(current, place);
    }

    public static bool AreNear(Location one, Location other) => one.Distance(other) <= NearMetres;

    /// <param name="key">Of the sentence that names the place.</param>
    public static void Tell(string key)
    {
        var text = Localization.Localize(key)
            .Replace("%{RT_PLACE}", DateBarParams.NameOf(ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation), StringComparison.Ordinal);
        ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, text,
            SceneObject.FindAny<MainScreenControlsRoot>()?.TimeMachine, needRefresh: false, null, SecondsToFind);
    }
}
