using System.Numerics;

namespace Ostrel;

/// <summary>Shows a text inside its rectangle.</summary>
public partial class SpriteText : Colored
{
    private const string MeshName = "TextMeshObject";
    private TextMesh? _mesh;

    public virtual string Text { get; set; } = "";
    public SpriteFontDefinition? font { get; set; }

    /// <summary>Key of the style sheet for the size; empty for none.</summary>
    public string characterSizeTag { get; set; } = "";

    /// <summary>In points.</summary>
    public virtual float BaseCharacterSize { get; set; } = 1;

    public float RealCharacterSize => BaseCharacterSize;
    public float lineSpacing { get; set; } = 1;
    public HorizontalAlignment horizontalAlignment { get; set; }
    public bool multiline { get; set; }
    public bool RichText { get; set; }
    public TruncateMode TruncateMode { get; set; }
    public string DisplayString => Text;

    /// <summary>In points.</summary>
    public float RealTextWidth => font?.font is { } used ? TextLayout.Of(Text, StyleOf(used)).Size.X / PixelScale : 0;

    public override void OnLayout()
    {
        if (font?.font is not { } used) return;
        _mesh ??= new SceneObject(MeshName, SceneObject).Add<TextMesh>();
        (_mesh.Text, _mesh.Style, _mesh.LineSpacing) = (Text, StyleOf(used), lineSpacing);
        _mesh.Anchor = horizontalAlignment switch { HorizontalAlignment.Left => Ostrel.Anchor.MiddleLeft, HorizontalAlignment.Right => Ostrel.Anchor.MiddleRight, _ => Ostrel.Anchor.MiddleCenter };
        _mesh.SceneObject.LocalPosition = new Vector3(((int)horizontalAlignment - 1) * size.X / 2, 0, 0);
        _mesh.Color = finalColor = color with { A = color.A * FinalAlpha };
    }

    private TextStyle StyleOf(Font used) => new(used, (int)(BaseCharacterSize * PixelScale), RichText);
}
