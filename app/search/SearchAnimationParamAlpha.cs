namespace Ostrel.NoctovaPro;

public sealed class SearchAnimationParamAlpha(Control control) : SearchAnimationParam
{
    protected override float Value { get => control.alpha; set => control.alpha = value; }
}
