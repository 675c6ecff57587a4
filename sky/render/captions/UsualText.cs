using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A text in the sky with an opacity of its own. It follows the user's text size and the size of the picture.</summary>
public class UsualText : Component
{
    private static readonly PropertyId _alphaId = "_Alpha";

    private int _originalFontSize;
    private TextMesh _textMesh = null!;

    /// <summary>Given in the scene; each text has its own copy.</summary>
    public Material? TextMaterial { get; set; }

    /// <summary>Of that copy.</summary>
    public Material? Material => _textMesh.Material;

    /// <summary>Points.</summary>
    public int FontSize
    {
        get;
        set
        {
            field = value;
            if (_textMesh != null)
                Fit();
        }
    } = 14;

    /// <summary>Room that it takes on the screen.</summary>
    public Vector2 PixelSize => TextLayout.Of(_textMesh.Text, _textMesh.Style).Size;

    public void UpdateFontSize() => FontSize = FontSizeAccessibility.Modifier(_originalFontSize);
    public void SetText(string text) => _textMesh.Text = text;
    public string GetText() => _textMesh.Text;
    public virtual void SetAlpha(float value) => Material?.Set(_alphaId, value);

    /// <param name="x">Which side of the text stands at its point: left below 0, middle, right.</param>
    /// <param name="y">Lower below 0, middle, upper.</param>
    public void SetAlignment(int x, int y) => _textMesh.Anchor = (Math.Sign(x), Math.Sign(y)) switch
    {
        (-1, 1) => Anchor.UpperLeft,
        (0, 1) => Anchor.UpperCenter,
        (1, 1) => Anchor.UpperRight,
        (-1, 0) => Anchor.MiddleLeft,
        (1, 0) => Anchor.MiddleRight,
        (-1, -1) => Anchor.LowerLeft,
        (0, -1) => Anchor.LowerCenter,
        (1, -1) => Anchor.LowerRight,
        _ => Anchor.MiddleCenter,
    };

    protected override void OnCreate()
    {
        _textMesh = SceneObject.Get<TextMesh>() ?? SceneObject.Add<TextMesh>(it => it.Anchor = Anchor.MiddleCenter);
        _textMesh.SharedMaterial = TextMaterial;
        _originalFontSize = FontSize;
        UpdateFontSize();
    }

    protected override void OnEnable()
    {
        SkyScreen.Changed += Fit;
        Fit();
    }

    protected override void OnDisable() => SkyScreen.Changed -= Fit;

    // Texts in the sky are measured in halves of the longer side.
    private void Fit()
    {
        var size = Math.Max(1, (int)MathF.Round(FontSize * Utils.PixelScale(1)));
        _textMesh.Style = new(Font.Find("main"), size, Align: TextAlign.Center);
        _textMesh.Factor = 20f / Math.Max(SkyScreen.Width, SkyScreen.Height);
    }
}
