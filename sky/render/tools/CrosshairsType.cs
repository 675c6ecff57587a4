namespace Ostrel.Sky;

public enum CrosshairsType
{
    None,

    /// <summary>Large, with the coordinates beside them.</summary>
    Coordinates,

    /// <summary>Small.</summary>
    WithoutCoordinates,
}
