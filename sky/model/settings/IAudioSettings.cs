namespace Ostrel.NoctovaPro.Settings;

/// <summary>Sounds, music, and what is felt.</summary>
public interface IAudioSettings
{
    /// <summary>Interface sounds.</summary>
    BoolState Sounds { get; }

    /// <summary>Background music.</summary>
    BoolState Music { get; }

    /// <summary>Vibration feedback.</summary>
    BoolState Vibration { get; }

    /// <summary>The offer to turn vibration off was answered.</summary>
    BoolState IsVibrationNeededAlertShown { get; }
}
