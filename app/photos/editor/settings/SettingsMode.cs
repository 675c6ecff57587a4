namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Which group of a photo's settings is open; <see cref="Categories"/> stands for none.</summary>
public enum SettingsMode { Categories, Constellations, Sky, Tools, AR, Timelapse }
