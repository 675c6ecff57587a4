namespace Ostrel.Interface.Media;

/// <summary>What a picture shows on its way to the final one.</summary>
public enum PictureType
{
    /// <summary>A placeholder.</summary>
    Dummy = 0,

    /// <summary>The smallest file.</summary>
    Thumbnail = 1,

    /// <summary>The file that fits the view.</summary>
    FullSize = 2,
}
