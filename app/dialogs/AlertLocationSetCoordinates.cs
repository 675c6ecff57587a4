/*
 * Ties the coordinate fields to the OK button once in OnCreate and fills them from DefaultLocation
 * in WillOpen, so DefaultLocation has to be set before the dialog opens.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the user type the coordinates of a place.</summary>
public class AlertLocationSetCoordinates : Alert
{
    public CoordinateControl Coordinates { get; set; } = null!;
    public Location DefaultLocation { get; set; } = new();

    /// <summary>What the fields say, whether OK was pressed or not.</summary>
    public Location Location => Coordinates.GetLocation();

    protected override void OnCreate()
    {
        base.OnCreate();
        Title = Localization.Localize("COORDINATES_ALERT_TITLE", "alerts");
        (OkTitle, CancelTitle) = (Localization.Localize("COORDINATES_ALERT_OK", "alerts"), Localization.Localize("COORDINATES_ALERT_CANCEL", "alerts"));
        Coordinates.Finished = () =>
        {
            // Finishing the input counts as a press of OK, but just while the button is enabled,
            // so fields reported as invalid aren't confirmed this way.
            if (OkButton is ButtonDisabled { Enabled: true } button)
                button.OnButtonClick?.Invoke(button);
        };
        Coordinates.TextChanged = valid => (OkButton as ButtonDisabled)?.Enabled = valid;
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        var isImperial = ServiceInitializer.Instance<IUnitSettings>()?.IsImperial.Value == true;
        // The factor leads from metres to the unit shown. Without a settings service the
        // comparison gives false, and metres are used.
        Coordinates.SetState(DefaultLocation, isImperial ? FormatUtils.M2FT : 1,
            Localization.Localize(isImperial ? "COMMON_DISTANCE_FOOT_SHORT" : "COMMON_DISTANCE_METER_SHORT", "common"), null);
    }
}
