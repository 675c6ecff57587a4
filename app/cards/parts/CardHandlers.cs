using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A link in a text of a card was tapped.</summary>
public delegate void HrefClickedEventHandler(string href);

/// <summary>All objects that belong to what the card shows.</summary>
public delegate void ViewAllConnectedObjectsEventHandler();

/// <summary>The view of a body in space, as the user has turned it, at full size.</summary>
public delegate void ObjectSpaceClickedHandler(SolarObject solarObject, (SkyParams Params, bool Now) skyParams, double userTan, QuaternionD userRotation);

public delegate void ViewAllPassesEventClickedHandler();
public delegate void PassesReminderClickedHandler();
public delegate void ViewAllEventsEventClickedHandler();
