using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>A moment on a graph was pressed long.</summary>
public delegate void JdLongPressedHandler(double jd, NotificationType type);
