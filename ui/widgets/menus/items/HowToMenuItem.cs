/*
 * Shows a heading or a term as one coloured title that takes no presses. Fill writes it with the
 * colours stored so far, and Update writes it again once the style's colours differ from them.
 */
using Ostrel.Service;

namespace Ostrel;

/// <summary>A heading, or a term with its explanation.</summary>
public sealed class HowToMenuItem(HowToRow entry) : MenuItem("ListItemHowTo")
{
    // Of headings, and of terms with a text.
    private Color _color;
    private Color _color2;

    public override string Name => string.IsNullOrEmpty(entry.Name) ? "Credits" : entry.Name;
    public override float Space => OwnHeight();

    public override void Update(IMenuController controller, SceneObject parent)
    {
        var (title, text) = (Styles.Instance.ColorByKey("HowToTitleColor"), Styles.Instance.ColorByKey("HowToTextColor"));
        // Without a change in either colour the title isn't built again.
        if (title == _color && text == _color2)
            return;
        (_color, _color2) = (title, text);
        // BuildText reads the two fields, so they are set first.
        Row?.Title = BuildText();
    }

    public string BuildText() =>
        entry.Text.Length == 0 ? $"<color=#{_color.Hex()}>{entry.Title}</color>" : $"<color=#{_color2.Hex()}>{entry.Title}</color>\n{entry.Text}";

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.MouseControl = false;
        row.Title = BuildText();
    }
}
