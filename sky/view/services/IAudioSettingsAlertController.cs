namespace Ostrel.NoctovaPro;

/// <summary>Asks whether vibration shall be turned off.</summary>
public interface IAudioSettingsAlertController
{
    /// <param name="answered">Carries whether it shall.</param>
    void ShowVibrationAlert(Action<bool> answered);
}
