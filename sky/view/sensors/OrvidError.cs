namespace Ostrel.Orvid;

/// <summary>Why the sensors can't turn the view, or the camera's picture can't stand behind it.</summary>
public enum OrvidError { SplitModeEnabled, NoSensors, NoCompass, LowAccuracy, CameraUnavailable, CameraPermissionDenied, ARKitPermissionDenied }
