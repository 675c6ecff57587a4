using System.Numerics;

namespace Ostrel;

/// <summary>Draws a text. <see cref="Factor"/> 10 at size n makes it n units high.</summary>
/// <remarks>With that factor, where a unit is a pixel, it stands on whole pixels, or it would blur. Names in the sky have others and glide.</remarks>
public sealed class TextMesh : Renderer
{
    private const float PixelFactor = 10;

    private Mesh? _mesh;
    private TextLayout? _layout;
    private Vector2 _corner;
    private bool _isChanged = true, _isRepainted;
    private int _atlasVersion, _layoutGeneration;

    public string Text { get; set => Change(ref field, value); } = "";

    public TextStyle Style { get; set => Change(ref field, value); }

    public float Factor { get; set => Change(ref field, value); } = PixelFactor;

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

    internal override Material? UsualMaterial => GlyphAtlas.Material;

    internal override Mesh Shape
    {
        get
        {
            _mesh ??= Mesh.ForEngine("text");
            if (_isChanged || _layout == null || _atlasVersion != GlyphAtlas.Version || _layoutGeneration != TextLayout.Generation)
            {
                _layout = TextLayout.Of(Text, Style);
                _corner = GlyphMesh.Corner(_layout, LineSpacing, Anchor);
                GlyphMesh.Build(_mesh, _layout, Style.Font ?? Font.Find("main"), _corner, Factor / PixelFactor, LineSpacing);
                (_atlasVersion, _layoutGeneration) = (GlyphAtlas.Version, TextLayout.Generation);
                (_isChanged, _isRepainted) = (false, true);
            }
            if (_isRepainted)
                GlyphMesh.Paint(_mesh, _layout, Color);
            _isRepainted = false;
            return _mesh;
        }
    }

    internal override Matrix4 PlaceFor(Eye eye)
    {
        var place = SceneObject.LocalToWorld;
        if (Factor != PixelFactor || eye.IsPerspective)
            return place;
        var seen = Matrix4.Product(eye.Projection, eye.View, place);
        var half = new Vector3(eye.Width / 2, eye.Height / 2, 0);
        if (MathF.Abs(seen[0, 1]) + MathF.Abs(seen[1, 0]) > 1e-6f
            || MathF.Abs((seen[0, 0] * half.X) - 1) > 1e-3f || MathF.Abs((seen[1, 1] * half.Y) - 1) > 1e-3f)
            return place;

        // A little more than half: a text in the middle between two pixels mustn't tremble with the last digit.
        var corner = (seen.Point(new Vector3(_corner, 0)) + Vector3.One) * half;
        return place * Matrix4.Translation(new Vector3(MathF.Floor(corner.X + 0.501f) - corner.X, MathF.Floor(corner.Y + 0.501f) - corner.Y, 0));
    }

    protected internal override void Ended()
    {
        base.Ended();
        _mesh?.Dispose();
    }

    private void Change<T>(ref T field, T value)
    {
        _isChanged |= !EqualityComparer<T>.Default.Equals(field, value);
        field = value;
    }
}
