/*
 * Turns an error of the sensors or the camera into the dialog that explains it. OrvidError chooses
 * the dialog by the error and gives it one of two local handlers, Told or Chosen, which return the
 * error to the caller with a yes or no. ARKitAllowed is a notice of its own, which the switch also
 * uses, and it records that it was shown.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

// What the sensors and the camera can't do, and why.
public sealed partial class AlertController
{
    public void OrvidError(OrvidError error, OrvidAlertCompletionHandler? completion)
    {
        // There is nothing to choose where the only button is OK.
        void Told(string action) => completion?.Invoke(error, true);
        // Anything but OK, such as cancelling, answers false.
        void Chosen(string action) => completion?.Invoke(error, action == Alert.ButtonOk);
        switch (error)
        {
            case Orvid.OrvidError.SplitModeEnabled:
                AlertManager?.ShowAlertOk("OrvidUnavailableSplitMode",
                    Text("ORVID_UNAVAILABLE_SPLIT_MODE_TITLE"), Text("ORVID_UNAVAILABLE_SPLIT_MODE_TEXT"), Told);
                break;
            case Orvid.OrvidError.NoSensors:
                AlertManager?.ShowAlertOk("OrvidUnavailableNoSensors",
                    Text("ORVID_UNAVAILABLE_NO_SENSORS_TITLE"), Text("ORVID_UNAVAILABLE_NO_SENSORS_TEXT"), Told);
                break;
            case Orvid.OrvidError.NoCompass:
                // Counted with those that have no sensors at all.
                AlertManager?.ShowAlertOkCancel("OrvidUnavailableNoSensors",
                    Text("ORVID_UNAVAILABLE_NO_COMPASS_TITLE"), Text("ORVID_UNAVAILABLE_NO_COMPASS_TEXT"), Chosen);
                break;
            case Orvid.OrvidError.LowAccuracy:
                // No texts are passed, since AlertCalibration sets its own in OnCreate. It also
                // closes by itself once the compass is accurate enough.
                AlertManager?.ShowCustomAlert("OrvidUnavailableLowAccuracy", Templates + "AlertCalibration", Chosen);
                break;
            case Orvid.OrvidError.CameraUnavailable:
                // Common applies to the two button titles only; title and message still come from
                // the alerts table.
                Settings("CameraUnavailable", "ORVID_UNAVAILABLE_CAMERA_UNAVAILABLE_TITLE",
                    "ORVID_UNAVAILABLE_CAMERA_UNAVAILABLE_TEXT", "COMMON_SETTINGS", "COMMON_CANCEL", Chosen, Common);
                break;
            case Orvid.OrvidError.CameraPermissionDenied:
                Settings("CameraPermissionDenied", "ORVID_UNAVAILABLE_CAMERA_PERMISSION_DENIED_TITLE",
                    "ORVID_UNAVAILABLE_CAMERA_PERMISSION_DENIED_TEXT", "COMMON_SETTINGS", "COMMON_CANCEL", Chosen, Common);
                break;
            case Orvid.OrvidError.ARKitPermissionDenied:
                // A notice without a choice: completion isn't called here.
                ARKitAllowed();
                break;
            default:
                // An error without a dialog is only logged, and completion isn't called either.
                Log.Error($"OrvidError: {error}");
                break;
        }
    }

    /// <summary>It counts as told, also when another dialog was in the way.</summary>
    public void ARKitAllowed()
    {
        AlertManager?.ShowAlertOk("OrvidARKit", Text("ORVID_ARKIT_ENABLED_TITLE"), Text("ORVID_ARKIT_ENABLED_TEXT"), null);
        ServiceInitializer.Instance<IOrvidSettings>()?.IsARKitAllowedInOrvidAlertShown.Value = true;
    }
}
