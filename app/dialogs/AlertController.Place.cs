/*
 * Opens the dialog for coordinates, which is loaded first, given its location and close handler,
 * and only then shown.
 */
namespace Ostrel.NoctovaPro;

// Where the user is.
public sealed partial class AlertController
{
    public void SetCoordinates(Location location, AlertLocationCompletionHandler? completion, AlertDidCloseHandler? didClose)
    {
        // While another dialog is open nothing happens, and neither handler is called.
        if (AlertManager == null || AlertManager.IsAlertOpened
            || AlertManager.LoadAlert(Templates + "AlertSetCoordinates") is not AlertLocationSetCoordinates alert)
            return;
        (alert.DefaultLocation, alert.Type) = (location, "SetCoordinates");
        alert.OnDidClose += _ => didClose?.Invoke();
        AlertManager.ShowAlert(alert, action => completion?.Invoke(action == Alert.ButtonOk, alert.Location));
    }
}
