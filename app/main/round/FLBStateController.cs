namespace Ostrel.NoctovaPro;

/// <summary>One face of the round button: how it comes and goes.</summary>
public abstract class FLBStateController : Control
{
    /// <summary>At rest, taps count.</summary>
    public abstract bool IsClickable { get; set; }

    public abstract void Show(Action? completion);
    public abstract void Hide(Action? completion);

    /// <summary>At once.</summary>
    public abstract void ShowByDefault(bool setFirstFrame);
}
