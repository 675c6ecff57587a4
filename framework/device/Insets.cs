namespace Ostrel;

/// <summary>Distances from the edges of the screen, in pixels.</summary>
public readonly record struct Insets(float Left, float Right, float Top, float Bottom)
{
    public override string ToString() => $"Insets: (left: {Left}, right: {Right}, top: {Top}, bottom: {Bottom})";
}
