using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

/// <summary>Dialogs about the sensors and the camera that turn the view.</summary>
public interface IOrvidAlertController : IBaseAlertController
{
    void OrvidError(OrvidError error, OrvidAlertCompletionHandler? completion);
    void ARKitAllowed();
}
