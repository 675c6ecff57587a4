namespace Ostrel.NoctovaPro;

/// <summary>Has round ends, and keeps the button within clear of them.</summary>
public sealed class VisibleTonightButtonContainer : Control
{
    /// <summary>From the template.</summary>
    public Control? _buttonWidth { get; set; }

    public override void OnLayout()
    {
        var end = EvenSize(DesignSize.Y / 2);
        _buttonWidth?.BorderMin = _buttonWidth.BorderMin with { X = end };
        _buttonWidth?.BorderMax = _buttonWidth.BorderMax with { X = end };
        base.OnLayout();
    }
}
