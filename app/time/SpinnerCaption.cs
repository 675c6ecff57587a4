/*
 * Fits a word's button to its text in two stages. Init and a changed character size only mark the
 * width as stale, and the next OnLayout measures once and clears the mark.
 */
namespace Ostrel.NoctovaPro;

/// <summary>One word under the time machine's scale. Its left edge is the tick that it belongs to.</summary>
public class SpinnerCaption : Control
{
    private float _minWidth;
    private float _maxWidth;
    private bool _needLayout;

    public SpriteText SpriteText { get; set; } = null!;
    public Button Button { get; set; } = null!;

    /// <summary>How much wider than the text the button is, in points.</summary>
    public float ButtonOffset { get; set; }
    public int Index { get; set; }
    public float Width => SpriteText.DesignSize.X;
    public SceneObject TextTransform => SpriteText.SceneObject;

    public float BaseCharacterSize
    {
        get => SpriteText.BaseCharacterSize;
        set
        {
            if (value == SpriteText.BaseCharacterSize)
                return;
            (SpriteText.BaseCharacterSize, _needLayout) = (value, true);
        }
    }

    public void Init(string text, float minWidth, float maxWidth, Action<Button> onClick)
    {
        (Button.OnButtonClick, SpriteText.Text) = (onClick, text);
        (_minWidth, _maxWidth, _needLayout) = (minWidth, maxWidth, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_needLayout)
            return;
        _needLayout = false;
        // ButtonOffset is read only here, so it has to be set before the layout that follows Init.
        var width = SpriteText.GetTextWidthForCharacterSize(SpriteText.Text, SpriteText.BaseCharacterSize) + ButtonOffset;
        // Math.Clamp throws when its lower bound exceeds the upper, so the upper is raised first:
        // with bounds 40 and 30, a width of 55 gives 40.
        Button.DesignSize = Button.DesignSize with { X = Math.Clamp(width, _minWidth, Math.Max(_minWidth, _maxWidth)) };
    }
}
