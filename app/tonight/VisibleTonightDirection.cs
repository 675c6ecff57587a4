namespace Ostrel.NoctovaPro;

/// <summary>Lies over the sky while the user looks for the direction that interests them.</summary>
public sealed class VisibleTonightDirection : Control
{
    public event DirectionPickedCompletionHandler? DirectionSelected;

    internal void Select(DirectionSelectionStatus status, System.Numerics.Vector2 direction, System.Numerics.Vector2 tolerance) =>
        DirectionSelected?.Invoke(status, direction, tolerance);
}
