namespace Ostrel.NoctovaPro;

/// <summary>What can't be seen is switched off.</summary>
public sealed class SearchAnimationParamAlpha(Control control) : SearchAnimationParam
{
    protected override float Value
    {
        get => control.alpha;
        set
        {
            control.alpha = value;
            control.SetActive(value > 0);
        }
    }
}
