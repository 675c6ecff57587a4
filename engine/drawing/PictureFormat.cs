namespace Ostrel;

/// <summary>A format of picture files.</summary>
public enum PictureFormat { Png, Jpeg }
