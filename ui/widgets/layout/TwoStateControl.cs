namespace Ostrel;

/// <summary>Two controls of which one is shown.</summary>
public sealed class TwoStateControl : Control
{
    public Control FirstControl { get; set; } = null!;
    public Control SecondControl { get; set; } = null!;

    /// <summary>Null when both are hidden.</summary>
    public Control? ActiveControl => FirstControl.IsRunning ? FirstControl : SecondControl.IsRunning ? SecondControl : null;

    public void ChangeState(bool isFirst)
    {
        FirstControl.SceneObject.Active = isFirst;
        SecondControl.SceneObject.Active = !isFirst;
    }
}
