namespace Ostrel;

/// <summary>What a program may have to ask its user for.</summary>
public enum Permission { Camera, Position, Notifications, Pictures }
