namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Takes the place that a screen was left with.</summary>
public delegate void LocationChangedHandler(Location location);
