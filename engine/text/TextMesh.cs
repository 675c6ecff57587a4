using System.Numerics;

namespace Ostrel;

/// <summary>Draws a text. <see cref="Factor"/> 10 at size n makes it n units high.</summary>
/// <remarks>Where one of its pixels is one of the screen's, it stands on whole pixels, or it would blur.</remarks>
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
                GlyphMesh.Build(_mesh, _layout, Style.Font ?? Font.Find("main"), _corner, Factor / 10, LineSpacing);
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
        if (eye.IsPerspective)
            return place;
        var seen = Matrix4.Product(eye.Projection, eye.View, place);
        var (width, height, scale) = (eye.Width / 2, eye.Height / 2, Factor / 10);
        var isUpright = MathF.Abs(seen[0, 1] * width) + MathF.Abs(seen[1, 0] * height) < 1e-4f;
        if (!isUpright || MathF.Abs((seen[0, 0] * width * scale) - 1) > 1e-3f || MathF.Abs((seen[1, 1] * height * scale) - 1) > 1e-3f)
            return place;
        var corner = (seen.Point(new Vector3(_corner * scale, 0)) + Vector3.One) * new Vector3(width, height, 0);

        // A little more than half: a text in the middle between two pixels mustn't tremble with the last digit.
        var shift = new Vector3(MathF.Floor(corner.X + 0.501f) - corner.X, MathF.Floor(corner.Y + 0.501f) - corner.Y, 0);
        return place * Matrix4.Translation(shift * scale);
    }

    internal override void Ended()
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
