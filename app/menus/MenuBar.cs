namespace Ostrel.NoctovaPro;

/// <summary>The top of a panel: its title.</summary>
public class MenuBar : Control
{
    public SpriteText? titleText { get; set; }

    public void Reset(string title) => titleText?.Text = title;

    /// <inheritdoc cref="Reset(string)"/>
    public void Reset(Type panelType, string title) => Reset(title);
}
