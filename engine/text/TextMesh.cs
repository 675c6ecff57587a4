using System.Numerics;

namespace Ostrel;

/// <summary>Draws a text. <see cref="Factor"/> 10 at size n makes it n units high.</summary>
/// <remarks>Where a unit is a pixel, the text stands on whole pixels, or it would blur.</remarks>
public sealed class TextMesh : Renderer
{
    private Mesh? _mesh;
    private TextLayout? _layout;
    private Vector2 _corner;
    private bool _isChanged = true, _isRepainted;
    private int _atlasVersion, _layoutGeneration;

    public string Text { get; set => Change(ref field, value); } = "";

    public TextStyle Style { get; set => Change(ref field, value); }

    public float Factor { get; set => Change(ref field, value); } = 10;

    /// <summary>Lines stand this times <see cref="Font.LineHeight"/> apart.</summary>
    public float LineSpacing { get; set => Change(ref field, value); } = 1;

    public Anchor Anchor { get; set => Change(ref field, value); }

    public Color Color
    {
        get;
        set
        {
            _isRepainted |= field != value;
            field = value;
        }
    } = new(1, 1, 1);

    public override Bounds Bounds => throw new NotImplementedException();

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _isChanged = true;
    }

    private void Update()
    {
        if (_isChanged || _layout == null || _atlasVersion != GlyphAtlas.Version || _layoutGeneration != TextLayout.Generation)
        {
            _isChanged = _isRepainted = false;
            _layout = TextLayout.Of(Text, Style);
            _layoutGeneration = TextLayout.Generation;
            _atlasVersion = GlyphAtlas.Version;
            _corner = GlyphMesh.Corner(_layout, LineSpacing, Anchor);
            _mesh ??= new Mesh();
            GlyphMesh.Build(_mesh, _layout, Style.Font ?? Font.Find("main"), _corner, Factor / 10, LineSpacing, Color);
        }
        else if (_isRepainted)
        {
            _isRepainted = false;
            GlyphMesh.Paint(_mesh!, Color);
        }
    }
}
