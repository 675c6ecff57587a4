using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A moment of the Sun or the Moon was touched.</summary>
/// <param name="type">What happens then.</param>
public delegate void IndexedHrefClickedHandler(SkyParams skyParams, NotificationType type);
