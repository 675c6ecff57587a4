namespace Ostrel.Sky;

/// <summary>What stands below the name of a star.</summary>
public enum StarCommentType
{
    /// <summary>Its numbers in catalogues.</summary>
    Default,
    Distance,
    Radius,
    Brightness,
}
