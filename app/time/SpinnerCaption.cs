namespace Ostrel.NoctovaPro;

/// <summary>One word under the time machine's scale. Its left edge is the tick that it belongs to.</summary>
public class SpinnerCaption : Control
{
    private float _minWidth;
    private float _maxWidth;
    private bool _needLayout;

    public SpriteText spriteText { get; set; } = null!;
    public Button button { get; set; } = null!;

    /// <summary>How much wider than the text the button is, in points.</summary>
    public float buttonOffset { get; set; }
    public int Index { get; set; }
    public float Width => spriteText.DesignSize.X;
    public SceneObject TextTransform => spriteText.SceneObject;

    public float BaseCharacterSize
    {
        get => spriteText.BaseCharacterSize;
        set
        {
            if (value == spriteText.BaseCharacterSize)
                return;
            (spriteText.BaseCharacterSize, _needLayout) = (value, true);
        }
    }

    public void Init(string text, float minWidth, float maxWidth, Action<Button> onClick)
    {
        (button.OnButtonClick, spriteText.Text) = (onClick, text);
        (_minWidth, _maxWidth, _needLayout) = (minWidth, maxWidth, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_needLayout)
            return;
        _needLayout = false;
        var width = spriteText.GetTextWidthForCharacterSize(spriteText.Text, spriteText.BaseCharacterSize) + buttonOffset;
        button.DesignSize = button.DesignSize with { X = Math.Clamp(width, _minWidth, Math.Max(_minWidth, _maxWidth)) };
    }
}
