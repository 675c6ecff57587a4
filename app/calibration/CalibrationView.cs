namespace Ostrel.NoctovaPro;

/// <summary>A dial that turns with the machine, its heading, and how far the compass can be trusted.</summary>
public class CalibrationView : Control;
