namespace Ostrel.Sky;

/// <summary>Where a picture of a sky object is shown; stored.</summary>
public enum SkyObjectMediaType { InfoCard, Gallery, Banner, Hint, VisibleTonight, Sky }
