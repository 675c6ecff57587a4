namespace Ostrel.NoctovaPro;

/// <summary>The distance from the right.</summary>
public sealed class SearchAnimationParamBorderMaxX(Control control) : SearchAnimationParam
{
    protected override float Value { get => control.BorderMax.X; set => control.BorderMax = control.BorderMax with { X = value }; }
}
