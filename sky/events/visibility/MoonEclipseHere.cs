namespace Ostrel.Sky.SkyCalculator;

/// <summary>What a place sees of an eclipse of the Moon.</summary>
public enum MoonEclipseHere
{
    /// <summary>All that its name says.</summary>
    AsNamed,

    /// <summary>A bite, but not the whole of a total one, or not from the first bite to the last.</summary>
    Partial,

    /// <summary>The core shadow touches the Moon only while that is below the horizon.</summary>
    HalfShadow,
}
