namespace Ostrel.NoctovaPro;

/// <summary>What the main bar offers: the screens; also to draw a curve of the chosen body; or what can be done with the drawn one.</summary>
public enum MainButtonsBarState { Normal = 0, ShareAvailable = 1, Share = 2 }
