namespace Ostrel.NoctovaPro;

/// <summary>The faces of the round button.</summary>
public enum FLBState { Compass = 0, Keyboard = 1, ViewInSky = 2, Share = 3, AR = 4, Sky = 5 }
