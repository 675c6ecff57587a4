namespace Ostrel.NoctovaPro.Settings;

/// <summary>The view that a photo was taken in: moved by hand, by the device, or before the picture of a camera. The names are parts of stored keys.</summary>
public enum PhotoType { Sky, Orvid, AR }
