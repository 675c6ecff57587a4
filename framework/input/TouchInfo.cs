using System.Numerics;

namespace Ostrel.InputCapture;

/// <summary>One recorded touch.</summary>
/// <param name="Phase">The name of the phase; another name counts as its beginning.</param>
public readonly record struct TouchInfo(Vector2 Position, Vector2 DeltaPosition, float DeltaTime, float Pressure, float MaximumPossiblePressure, string? Phase)
{
    public TouchInfo(Touch touch) : this(touch.Position, touch.Delta, touch.Time, touch.Pressure, 0, touch.Phase.ToString()) { }

    public Touch GetTouch() =>
        new(0, Position, DeltaPosition, DeltaTime, 0, Pressure, 0, Enum.TryParse<TouchPhase>(Phase, out var phase) ? phase : TouchPhase.Began);
}
