/*
 * Offers one dialog that takes coordinates and another about permission to use the location.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Dialogs about the user's place.</summary>
public interface ILocationAlertController : IBaseAlertController
{
    void SetCoordinates(Location location, AlertLocationCompletionHandler? completion, AlertDidCloseHandler? didClose);
    void LocationPermission();
}
