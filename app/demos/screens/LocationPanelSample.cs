using System.Collections;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The screen on which one chooses a place, opened by its class.</summary>
internal static class LocationPanelSample
{
    /// <summary>For a dialog that asks for coordinates.</summary>
    public static void ShowCoordinatesAlert(bool success)
    {
        if (success)
            Log.Error("Location is set");
    }

    [Scene("LocationPanel", "The choice of a place: cities and coordinates")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("LocationPanel", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        _ = room.Alerts;
        room.Panels.RegisterPanel<LocationPickPanel>("Location/LocationPanel");
        room.Panels.GetPanel<LocationPickPanel>(load: true)!.SetState(new LocationPickPanelState(NavigationSource.Button), null);
        room.AddButton("Open", room.Panels.Open<LocationPickPanel>);
        room.Panels.Open<LocationPickPanel>();

        // The navigation has the search and the coordinates, but not the screen that asked for a place: there is no other way back to that.
        var navigation = room.Screen.Navigation;
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocationChanged += _ => navigation.BackToMainScreen();
    }
}
