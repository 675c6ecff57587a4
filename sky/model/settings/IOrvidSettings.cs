namespace Ostrel.NoctovaPro.Settings;

/// <summary>The view that follows the device.</summary>
public interface IOrvidSettings
{
    /// <summary>The AR-framework question of the sensor view was answered.</summary>
    BoolState IsARKitAllowedInOrvidAlertShown { get; }

    /// <summary>The sensor view may use the platform's AR framework.</summary>
    BoolState IsARKitAllowedInOrvid { get; }

    /// <summary>Lifting the device switches the sensor view on.</summary>
    BoolState ActivateOrvidByMovement { get; }
}
