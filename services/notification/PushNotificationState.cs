namespace Ostrel.Service.Notification;

/// <summary>What became of a message from the server.</summary>
public enum PushNotificationState { Delivered = 0, Converted = 1, Closed = 2, DeliveryError = 3, ConvertError = 4 }
