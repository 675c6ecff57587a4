namespace Ostrel.NoctovaPro;

// Where the user is.
public sealed partial class AlertController
{
    public void SetCoordinates(Location location, AlertLocationCompletionHandler? completion, AlertDidCloseHandler? didClose) { }
}
