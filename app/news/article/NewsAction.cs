namespace Ostrel.NoctovaPro;

/// <summary>A button below an article: its icon and its words.</summary>
public sealed class NewsAction : Control
{
    private const float Right = 14;

    private Sprite? _icon;

    // From the template.
    public SpriteText _text { get; set; } = null!;
    public Button _button { get; set; } = null!;

    /// <summary>Points from the left edge to the icon.</summary>
    public float _space { get; set; }

    /// <summary>By their names in the article; several stores share one.</summary>
    public Dictionary<string, Template> Icons { get; set; } = [];

    public Button Button => _button;

    public void Init(string text, string iconName)
    {
        _text.Text = text;
        _icon?.SceneObject.Destroy();
        _icon = null;
        if (Icons.TryGetValue(iconName, out var template))
            _icon = template.Create(_button.SceneObject).Get<Sprite>();
        else if (iconName.Length > 0)
            Log.Error($"Error init link. Unknown icon name: {iconName}");
        if (_icon != null)
            (_icon.Anchor, _icon.BorderMin, _icon.colorTag) = ([AnchorRule.MIN_SIDE, AnchorRule.CENTER], new(_space, 0), _text.colorTag);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <summary>As wide as its words, and no wider than there is room.</summary>
    public void Fit(float room)
    {
        var left = _icon == null ? Right : _space + _icon.DesignSize.X + (_space / 2);
        _text.BorderMin = _text.BorderMin with { X = left };
        _button.DesignSize = _button.DesignSize with { X = Math.Min(left + _text.GetTextSizeSimple(_text.Text).X + 1 + Right, room) };
    }
}
