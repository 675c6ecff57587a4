/*
 * Keeps a quad of its own for each sprite and rebuilds it only when needed. Setting a different
 * image or colour just marks the quad as stale; reading Shape creates or refills it, so several
 * changes between two reads cost one Fill.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Draws a picture centred on its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    /// <summary>
    /// One material for all sprites, made when first asked for.
    /// </summary>
    private static Material? _usual;
    private Mesh? _quad;
    private AtlasImage _image;
    private Color _color = new(1, 1, 1);
    private bool _isStale = true;

    public AtlasImage Image
    {
        get => _image;
        set
        {
            // Or-ed, so that setting an equal value doesn't wipe out an earlier change.
            _isStale |= _image != value;
            _image = value;
        }
    }

    public Color Color
    {
        get => _color;
        set
        {
            _isStale |= _color != value;
            _color = value;
        }
    }

    internal override Texture? MainTexture => _image.Texture;

    internal override Material? UsualMaterial => _usual ??= Material.ForEngine("sprite");

    internal override Mesh Shape
    {
        get
        {
            _quad ??= Mesh.ForEngine("sprite");
            if (_isStale)
                Fill(_quad);
            _isStale = false;
            return _quad;
        }
    }

    protected internal override void Ended()
    {
        base.Ended();
        // There is no quad if Shape was never read.
        _quad?.Dispose();
    }

    private void Fill(Mesh quad)
    {
        var part = _image.Pixels;
        var size = new Vector2(part.Width, part.Height);
        var unit = _image.PixelsPerUnit > 0 ? _image.PixelsPerUnit : 1;
        var texture = _image.Texture == null ? Vector2.One : new(_image.Texture.Width, _image.Texture.Height);
        var positions = quad.WritePositions(4);
        var uvs = quad.WriteUv0(4);
        for (var i = 0; i < 4; i++)
        {
            var corner = Quads.Corners[i];
            // A part of 64 by 32 pixels at 32 per unit reaches from (-1, -0.5) to (1, 0.5).
            positions[i] = new((corner - new Vector2(0.5f)) * size / unit, 0);
            uvs[i] = (new Vector2(part.X, part.Y) + (corner * size)) / texture;
        }

        quad.WriteColors(4).Fill(_color);
        // The triangles stay the same, so they are set only once.
        if (quad.GroupCount == 0)
            quad.SetTriangles(Quads.Triangles);
    }
}
