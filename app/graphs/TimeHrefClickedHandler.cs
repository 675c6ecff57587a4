namespace Ostrel.NoctovaPro;

/// <summary>The hour of a mark was touched.</summary>
public delegate void TimeHrefClickedHandler(EventTimeItem item);
