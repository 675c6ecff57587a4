using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <param name="param">The moment that the link names.</param>
/// <param name="type">The kind of reminder that suits it.</param>
public delegate void ObjectTimeClickedHandler(SkyObject skyObject, SkyParams param, NotificationType type);
