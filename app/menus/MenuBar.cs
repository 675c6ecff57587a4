using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The top of a panel: its title, and its icon where the template has room for one.</summary>
public class MenuBar : Control
{
    public SpriteText? titleText { get; set; }
    public Control? iconContainer { get; set; }
    public string iconColorTag { get; set; } = "IconColor";

    /// <param name="panelType">Its name finds the icon. Without one the old icon stays.</param>
    public void Reset(Type panelType, string title)
    {
        titleText?.Text = title;
        if (iconContainer == null || ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(panelType.Name) is not { } template)
            return;
        while (iconContainer.SceneObject.Children is [var old, ..])
            old.Destroy();
        if (template.Create(iconContainer.SceneObject).Get<SpriteBase>() is { } icon)
            (icon.colorTag, icon.Anchor) = (iconColorTag, [CENTER, CENTER]);
        UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
    }
}
