namespace Ostrel.Orvid;

/// <summary>How a camera's picture covers the screen: as large as it must be, in the middle, never stretched.</summary>
/// <param name="ImageWidth">Of the picture as it is shown, after it was turned. Pixels.</param>
/// <param name="ImageHeight">Pixels.</param>
/// <param name="ScreenWidth">Pixels.</param>
/// <param name="ScreenHeight">Pixels.</param>
public readonly record struct CoveringPicture(int ImageWidth, int ImageHeight, int ScreenWidth, int ScreenHeight)
{
    /// <summary>Pixels of the screen for one of the picture.</summary>
    public float Scale => Math.Max((float)ScreenWidth / ImageWidth, (float)ScreenHeight / ImageHeight);

    /// <summary>The part of the picture that is seen, in its own pixels.</summary>
    public (int Width, int Height) Seen =>
        ((int)MathF.Round(Math.Min(ImageWidth, ScreenWidth / Scale)), (int)MathF.Round(Math.Min(ImageHeight, ScreenHeight / Scale)));

    /// <summary>Degrees of the sky along the screen's longer side, for a camera that sees so many along its own width.</summary>
    /// <param name="camera">Degrees.</param>
    /// <param name="cameraWidth">Pixels along which the camera sees them.</param>
    public float FieldOfView(float camera, int cameraWidth) => Widen(camera, LongerSide / cameraWidth);

    /// <summary>The way back: what a camera sees along its width if the sky fits it with this field.</summary>
    /// <param name="screen">Degrees along the screen's longer side.</param>
    /// <param name="cameraWidth">Pixels.</param>
    public float CameraFieldOfView(float screen, int cameraWidth) => Widen(screen, cameraWidth / LongerSide);

    private float LongerSide => Math.Max(ScreenWidth, ScreenHeight) / Scale;

    private static float Widen(float degrees, float factor) =>
        2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(degrees) / 2) * factor));
}
