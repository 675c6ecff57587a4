namespace Ostrel.Sky.SkyCalculator;

/// <summary>Which objects of an event its short texts name.</summary>
public enum NamedObjects
{
    None,
    First,
    All,

    /// <summary>The Moon is in the text already.</summary>
    ButMoon,
}
