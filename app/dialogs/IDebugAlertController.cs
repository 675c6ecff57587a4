namespace Ostrel.NoctovaPro;

/// <summary>Dialogs for what isn't there yet.</summary>
public interface IDebugAlertController : IBaseAlertController
{
    void NotImplemented();
}
