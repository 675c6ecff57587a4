/*
 * Writes the state of sensors and location as plain text, one "key: value" line each.
 * MainMenuController.SendFeedback calls it and hands the text to the letter. Each call reads the
 * values anew, and nothing is kept between calls.
 */
using System.Text;
using Ostrel.Orvid;
using Ostrel.Orvid.Sensors;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What a letter to us tells of the sensors, for those who write that the sky turns the wrong way.</summary>
internal static class SensorReport
{
    /// <summary>A line for each value; empty where there is nothing that could turn the sky.</summary>
    public static string GetDeviceOrvidDescription()
    {
        // Both services are needed; if either isn't registered, the report is empty instead of
        // partly filled.
        if (ServiceInitializer.Instance<OrvidSwitcher>() is not { } switcher
            || ServiceInitializer.Instance<ARGyroCompass>() is not { GyroCompass: var compass } facade)
            return "";
        // Without a sky core or a current location, a default one fills the three lines of the
        // place.
        var place = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation ?? new();
        var text = new StringBuilder();
        // Typed as object so that values of different kinds fit one table, whose order is that of
        // the lines. Booleans become Yes or No at the end, while OrvidReady already joins two
        // answers, as in "Yes,/No".
        foreach (var (key, value) in new (string, object)[]
        {
            ("OrvidAvailable", switcher.IsAvailable),
            ("OrvidOn", switcher.On),
            ("OrvidReady", $"{Answer(facade.IsReady)},/{Answer(facade.GyroCompass.Ready)}"),
            ("GyroAvailable", compass.IsGyroAvailable),
            ("GameRotation", compass.HasGameRotation),
            ("GyroEnabled", InputWrapper.GyroEnabled),
            ("GyroRotation", compass.GyroRotation),
            ("GyroTime", compass.GyroTime),
            ("CompassAvailable", compass.IsCompassAvailable),
            ("CompassEnabled", InputWrapper.CompassEnabled),
            ("CompassAccuracy", (AccuracyType)compass.Accuracy),
            ("CompassValue", compass.Magnetic),
            ("CompassTime", compass.MagneticTime),
            ("MagneticDeclination", compass.MagneticDeclination),
            ("Longitude", place.Longitude),
            ("Latitude", place.Latitude),
            ("Altitude", place.Altitude),
            ("Gravity", compass.Gravity),
            ("Acceleration", compass.Acceleration),
        })
            text.AppendLine($"{key}: {(value is bool isSo ? Answer(isSo) : value)}");
        // The last line ends with a line break too.
        return text.ToString();
    }

    private static string Answer(bool value) => value ? "Yes" : "No";
}
