namespace Ostrel.NoctovaPro;

/// <summary>What can't be seen is switched off.</summary>
public sealed class SearchAnimationParamAlpha(Control control) : SearchAnimationParam
{
    protected override float Value
    {
        get => control.Alpha;
        set
        {
            control.Alpha = value;
            control.SetActive(value > 0);
        }
    }
}
