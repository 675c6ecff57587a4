namespace Ostrel.NoctovaPro;

/// <summary>Has round ends, and keeps the button within clear of them. No screen uses it.</summary>
public sealed class VisibleTonightButtonContainer : Control
{
    /// <summary>From the template.</summary>
    public Control? ButtonWidth { get; set; }

    public override void OnLayout()
    {
        var end = EvenSize(DesignSize.Y / 2);
        ButtonWidth?.BorderMin = ButtonWidth.BorderMin with { X = end };
        ButtonWidth?.BorderMax = ButtonWidth.BorderMax with { X = end };
        base.OnLayout();
    }
}
