namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <param name="timeZoneId">IANA name.</param>
public delegate void TimezoneChangedHandler(string timeZoneId);
