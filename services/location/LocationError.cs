namespace Ostrel;

/// <summary>Why the device doesn't tell its place.</summary>
public enum LocationError { NotAllowedByUser, PermissionDenied, UnableToDetermine, TimeOut }
