namespace Ostrel.NoctovaPro;

/// <summary>The top of a panel: its title.</summary>
public class MenuBar : Control
{
    public SpriteText? TitleText { get; set; }

    public void Reset(string title) => TitleText?.Text = title;
}
