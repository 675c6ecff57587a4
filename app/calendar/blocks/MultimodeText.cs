using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;

namespace Ostrel.NoctovaPro;

/// <summary>A text that may be a link, or a dash where there is nothing to tell. It is as wide as it needs to be.</summary>
public sealed class MultimodeText : Control
{
    /// <summary>Widths of text are rounded here and there. Points.</summary>
    public const float Spare = 2;

    public IndexedHrefText Text { get; set; } = null!;
    public Control Dash { get; set; } = null!;

    public TextType TextType { get; private set; } = TextType.None;
    public Action? HrefClicked { get; set; }
    public Action? HrefPressed { get; set; }

    /// <summary>Points.</summary>
    public float TextWidth => DesignSize.X;

    public void SetText(string value, TextType type)
    {
        TextType = type;
        if (type == TextType.None)
            return;
        var shown = value + type switch
        {
            TextType.PlusOneHref => Utils.ConvertToSuperscript(1, true),
            TextType.MinusOneHref => Utils.ConvertToSuperscript(-1, true),
            _ => "",
        };
        var isDash = type == TextType.Dash;
        var isHref = type is TextType.TextHref or TextType.PlusOneHref or TextType.MinusOneHref;
        Text.SceneObject.Active = !isDash;
        Dash.SceneObject.Active = isDash;
        DesignSize = DesignSize with { X = isDash ? Dash.DesignSize.X : EvenSize(Text.GetTextSizeSimple(shown).X + Spare) };
        Text.Text = isDash ? "" : isHref ? new Href(0, new Message(shown)).Phrase() : shown;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Text.IndexedHrefClicked = (_, _) => HrefClicked?.Invoke();
        Text.IndexedHrefLongPressed = (_, _) => HrefPressed?.Invoke();
    }
}
