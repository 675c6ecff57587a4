namespace Ostrel.NoctovaPro;

/// <param name="value">Whether the camera's picture shall stand behind the sky.</param>
public delegate void RealityOpenedEventHandler(bool value, bool animated);
