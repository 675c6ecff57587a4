using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

/// <summary>Asks the user to calibrate the compass, and goes by itself once that is done.</summary>
public class AlertCalibration : Alert
{
    private const int GoodAccuracy = 2;

    private OrvidSwitcher? _switcher;
    private IGyroCompass? _compass;

    protected override void OnCreate()
    {
        base.OnCreate();
        Text = Localization.Localize("ORVID_UNAVAILABLE_NEED_CALIBRATION_TEXT", "alerts");
        OkTitle = Localization.Localize("COMMON_CANCEL", "common");
        (_switcher, _compass) = (ServiceInitializer.Instance<OrvidSwitcher>(), ServiceInitializer.Instance<IGyroCompass>());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();

        // As by its button, so that whoever asked is answered and the next dialog may open.
        if (IsOpened && _switcher is { IsAvailable: true } && _compass is { Accuracy: >= GoodAccuracy } && OkButton != null)
            CloseAction(OkButton.SceneObject.Name);
    }
}
