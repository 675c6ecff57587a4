namespace Ostrel.NoctovaPro;

/// <summary>Dialogs for when the network or the server doesn't answer.</summary>
/// <remarks>The type names the dialog in the statistics.</remarks>
public interface IGeneralAlertController : IBaseAlertController
{
    void NoInternetConnection(string type);

    /// <param name="onAlert">Takes the name of the button.</param>
    void NoServerAccess(string type, Action<string>? onAlert);
}
