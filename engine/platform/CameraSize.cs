namespace Ostrel;

/// <summary>One way in which a camera can send its pictures.</summary>
public readonly record struct CameraSize(int Width, int Height, float FramesPerSecond)
{
    public int Pixels => Width * Height;
}
