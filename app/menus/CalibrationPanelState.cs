namespace Ostrel.NoctovaPro;

/// <summary>The calibration of the compass, open.</summary>
public sealed class CalibrationPanelState(NavigationSource source) : BasePanelState<CalibrationPanel>(source)
{
    protected override string Icon => "compass";
}
