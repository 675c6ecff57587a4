using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The dialog is gone from the screen.</summary>
public delegate void AlertDidCloseHandler();

/// <param name="param">The chosen moment, at the place and in the zone with which the dialog was opened.</param>
/// <param name="isNow">The dialog followed the clock.</param>
public delegate void AlertDateTimeCompletionHandler(bool success, SkyParams param, bool isNow);

public delegate void AlertLocationCompletionHandler(bool success, Location location);

public delegate void OrvidAlertCompletionHandler(OrvidError error, bool confirm);
