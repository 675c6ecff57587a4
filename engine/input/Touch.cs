using System.Numerics;

namespace Ostrel;

/// <summary>A finger on the screen. In the frame in which it lifts it is listed as ended, then no more.</summary>
/// <param name="Id">The smallest number that was free when the finger came down.</param>
/// <param name="Position">In pixels from the lower left.</param>
/// <param name="Delta">Its way since the last frame.</param>
/// <param name="Time">Length of the frame, in seconds.</param>
/// <param name="Taps">1, or more when the finger quickly came back to the same place.</param>
/// <param name="Pressure">0 to 1.</param>
/// <param name="Radius">Of the area touched, in pixels; 0 when unknown.</param>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, float Time, int Taps, float Pressure, float Radius, TouchPhase Phase)
{
    /// <summary>The finger is on the screen.</summary>
    public bool IsDown => Phase < TouchPhase.Ended;
}
