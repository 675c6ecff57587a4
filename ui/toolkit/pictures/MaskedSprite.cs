using System.Numerics;

namespace Ostrel;

/// <summary>A nine-slice picture seen through a mask, which has borders of its own that keep their size too.</summary>
public class MaskedSprite : Sprite9
{
    private const int Side = 6;

    private static readonly PropertyId _maskTex = "_MaskTex";

    // Cells by column from the left, each from the bottom.
    private static readonly int[] _triangles =
        [.. Enumerable.Range(0, (Side - 1) * Side).Where(a => a % Side < Side - 1).SelectMany(a => (int[])[a, a + 1, a + Side + 1, a, a + Side + 1, a + Side])];

    private Texture? _mask;

    public float MaskUvLeft { get; set; }
    public float MaskUvTop { get; set; }
    public float MaskUvWidth { get; set; }
    public float MaskUvHeight { get; set; }

    /// <summary>Size of the whole mask in design pixels; 0 takes the texture's own.</summary>
    public Vector2 MaskUvSize { get; set; }

    public float MaskBorderLeft { get; set; }
    public float MaskBorderRight { get; set; }
    public float MaskBorderTop { get; set; }
    public float MaskBorderBottom { get; set; }

    public Vector2 ScaledUVMaskSize => SizeOf(MaskUvSize, _maskTex);

    public void SetMaskTexture(Texture? texture)
    {
        if (texture == null)
            return;
        _mask = texture;
        UpdateMesh();
        UpdateColors();
    }

    public override void UpdateMesh()
    {
        if (ActualMaterial is not { } material)
            return;

        // A new material, as for another density, doesn't know the mask yet.
        if (_mask != null && material.Texture(_maskTex) != _mask)
            OwnMaterial()!.Set(_maskTex, _mask);
        if (material.Has(_maskTex))
            UpdateMasked();
        else
            base.UpdateMesh();
    }

    /// <summary>The same for the mask.</summary>
    protected virtual void DivideMask(Span<float> places, float length, float points, (float Low, float High) own, (float Low, float High) picture) =>
        Divide(places, length, points, own, picture);

    private void UpdateMasked()
    {
        var (picture, mask) = (ScaledUVSize(), ScaledUVMaskSize);
        if (Mesh == null || picture.X == 0 || picture.Y == 0 || mask.X == 0 || mask.Y == 0)
            return;
        if (Mesh.Triangles().Length != _triangles.Length)
            Mesh.Clear();

        var (scale, points) = (PixelScale, Size(inPoints: true));
        Span<float> x = stackalloc float[Side], y = stackalloc float[Side];
        Span<float> across = stackalloc float[Side], up = stackalloc float[Side], maskAcross = stackalloc float[Side], maskUp = stackalloc float[Side];
        Divide(x, points.X, points.X, (BorderLeft, BorderRight), (MaskBorderLeft, MaskBorderRight));
        Divide(y, points.Y, points.Y, (BorderBottom, BorderTop), (MaskBorderBottom, MaskBorderTop));
        Divide(across, UvWidth, points.X, (BorderLeft, BorderRight), (MaskBorderLeft, MaskBorderRight));
        Divide(up, UvHeight, points.Y, (BorderBottom, BorderTop), (MaskBorderBottom, MaskBorderTop));
        DivideMask(maskAcross, MaskUvWidth, points.X, (MaskBorderLeft, MaskBorderRight), (BorderLeft, BorderRight));
        DivideMask(maskUp, MaskUvHeight, points.Y, (MaskBorderBottom, MaskBorderTop), (BorderBottom, BorderTop));

        Span<Vector3> positions = stackalloc Vector3[Side * Side];
        Span<Vector2> uvs = stackalloc Vector2[Side * Side], maskUvs = stackalloc Vector2[Side * Side];
        for (var i = 0; i < positions.Length; i++)
        {
            var (column, row) = (i / Side, i % Side);
            positions[i] = new((x[column] - (points.X / 2)) * scale, (y[row] - (points.Y / 2)) * scale, 0);
            uvs[i] = ToUv(UvLeft + across[column], UvTop + UvHeight - up[row], picture);
            maskUvs[i] = ToUv(MaskUvLeft + maskAcross[column], MaskUvTop + MaskUvHeight - maskUp[row], mask);
        }

        Mesh.SetPositions(positions);
        Mesh.SetUv0(uvs);
        Mesh.SetUv1(maskUvs);
        Mesh.SetTriangles(_triangles);
        Mesh.ComputeBounds();
    }

    /// <summary>Where the borders of both pictures lie along one side of one of them, from 0 to its length.</summary>
    /// <param name="points">The control's length: it says how much the picture's middle is stretched.</param>
    /// <param name="own">Borders of this picture, low and high.</param>
    private static void Divide(Span<float> places, float length, float points, (float Low, float High) own, (float Low, float High) other)
    {
        var room = points - own.Low - own.High;
        var stretch = room == 0 ? 0 : (length - own.Low - own.High) / room;
        places[0] = 0;
        places[1] = Math.Min(own.Low, other.Low);
        places[2] = Inner(own.Low, other.Low);
        places[3] = length - Inner(own.High, other.High);
        places[4] = length - Math.Min(own.High, other.High);
        places[5] = length;

        float Inner(float its, float others) => others <= its ? its : its + ((others - its) * stretch);
    }
}
