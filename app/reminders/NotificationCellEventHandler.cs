using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro.UI.Controls.Notifications;

public delegate void NotificationCellEventHandler(Notification notification);
