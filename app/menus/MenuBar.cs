namespace Ostrel.NoctovaPro;

/// <summary>The top of a panel: its icon and its title.</summary>
public class MenuBar : Control
{
    public SpriteText? titleText { get; set; }
    public Control? iconContainer { get; set; }
    public string iconColorTag { get; set; } = "IconColor";

    /// <param name="panelType">Its name finds the icon.</param>
    public void Reset(Type panelType, string title)
    {
        if (titleText != null)
            titleText.Text = title;
    }
}
