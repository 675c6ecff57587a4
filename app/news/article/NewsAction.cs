namespace Ostrel.NoctovaPro;

/// <summary>A button below an article: its icon and its words.</summary>
public sealed class NewsAction : Control
{
    private const float Right = 14;

    private Sprite? _icon;

    // From the template.
    public SpriteText Text { get; set; } = null!;
    public Button Button { get; set; } = null!;

    /// <summary>Points from the left edge to the icon.</summary>
    public float Space { get; set; }

    /// <summary>By their names in the article; several stores share one.</summary>
    public Dictionary<string, Template> Icons { get; set; } = [];

    public void Init(string text, string iconName)
    {
        Text.Text = text;
        _icon?.SceneObject.Destroy();
        _icon = null;
        if (Icons.TryGetValue(iconName, out var template))
            _icon = template.Create(Button.SceneObject).Get<Sprite>();
        else if (iconName.Length > 0)
            Log.Error($"Error init link. Unknown icon name: {iconName}");
        if (_icon != null)
            (_icon.Anchor, _icon.BorderMin, _icon.ColorTag) = ([AnchorRule.MIN_SIDE, AnchorRule.CENTER], new(Space, 0), Text.ColorTag);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <summary>As wide as its words, and no wider than there is room.</summary>
    public void Fit(float room)
    {
        var left = _icon == null ? Right : Space + _icon.DesignSize.X + (Space / 2);
        Text.BorderMin = Text.BorderMin with { X = left };
        Button.DesignSize = Button.DesignSize with { X = Math.Min(left + Text.GetTextSizeSimple(Text.Text).X + 1 + Right, room) };
    }
}
