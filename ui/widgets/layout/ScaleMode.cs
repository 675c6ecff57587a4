namespace Ostrel;

/// <summary>How a picture is fitted into a control. The modes "to fit" lead from the one form to the other, as when a picture is opened.</summary>
public enum ScaleMode
{
    /// <summary>The whole picture at its own size.</summary>
    SCALE_FILL = 0,

    /// <summary>Covers the control; what is too much is cut off evenly.</summary>
    ASPECT_FILL = 1,

    /// <summary>The whole picture inside the control.</summary>
    ASPECT_FIT = 2,
    ASPECT_FILL_TO_FIT = 3,

    /// <summary>The same, but a tenth larger at first.</summary>
    ASPECT_FILL_TO_FIT_CALINFO = 4,

    /// <summary>A pixel of the picture for each of the screen.</summary>
    ASPECT_FILLPIXELPERF = 5,
    ASPECT_FILLPIXELPERF_TO_FIT = 6,

    /// <summary>This one and the next leave the sprite as it is.</summary>
    ASPECT_FILLPIXELPERF_TO_FIT_CALINFO = 7,
    DEFAULT = 8,
}
