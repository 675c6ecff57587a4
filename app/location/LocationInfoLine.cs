namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>A figure with its name before it.</summary>
public sealed class LocationInfoLine : Control
{
    public SpriteText? Left { get; set; }
    public SpriteText? Right { get; set; }

    public void SetLeft(string text) => Left?.Text = text;
    public void SetRight(string text) => Right?.Text = text;
}
