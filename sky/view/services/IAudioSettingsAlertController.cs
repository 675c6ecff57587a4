namespace Ostrel.NoctovaPro;

/// <summary>Asks whether vibration shall be turned off.</summary>
public interface IAudioSettingsAlertController
{
    /// <param name="completion">Carries whether it shall.</param>
    void ShowTurnOffVibrationAlert(AlertCompletionHandler? completion);
}
