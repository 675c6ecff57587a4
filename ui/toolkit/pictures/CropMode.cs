namespace Ostrel;

/// <summary>Which part of a picture is shown when it hasn't the control's shape.</summary>
public enum CropMode
{
    /// <summary>Fills the control; what has pixels enough is shown pixel by pixel.</summary>
    CropAll,

    /// <summary>Full height; the sides are cut, or the picture is narrower than the control.</summary>
    CropX,

    /// <summary>Full width; top and bottom are cut, or the picture is lower than the control.</summary>
    CropY,

    /// <summary>Fills the control with as much of the picture as possible.</summary>
    HorizontalBanner,
}
