namespace Ostrel;

/// <summary>A way out of the program.</summary>
public enum SharingMode
{
    Email,
    Twitter,
    Facebook,
    Instagram,
    Gallery,

    /// <summary>The share sheet.</summary>
    Activity,
}
