namespace Ostrel;

/// <summary>Distances from the edges of the screen, in pixels.</summary>
public readonly record struct Insets(float left, float right, float top, float bottom)
{
    public override string ToString() => $"Insets: (left: {left}, right: {right}, top: {top}, bottom: {bottom})";
}
