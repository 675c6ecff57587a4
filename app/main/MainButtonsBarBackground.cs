using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The main bar's surface, from which a round piece is cut out as far as the button in its middle has grown.</summary>
/// <remarks>
/// The mask holds 16 pictures of the piece in four rows of square cells, each at the bottom of its cell. Beside the piece the mask's edge counts.
/// </remarks>
public class MainButtonsBarBackground : Sprite9
{
    private const int Columns = 4;
    private const int LastFrame = 15;
    private const int Side = 6;

    private static readonly PropertyId MaskTex = "_MaskTex";

    // Cells by column from the left, each from the bottom.
    private static readonly int[] maskedTriangles =
        [.. Enumerable.Range(0, (Side - 1) * Side).Where(v => v % Side < Side - 1).SelectMany(v => (int[])[v, v + 1, v + Side + 1, v, v + Side + 1, v + Side])];

    private Vector2 _builtFor;

    /// <summary>Another part of the bar from which the same piece is cut.</summary>
    public MainButtonsBarBackground? Follower { get; set; }
    public Texture? Mask { get; set; }

    // In design pixels of the mask: the present picture, and the whole mask; 0 takes the texture's own size.
    public float mask_uv_left { get; set; }
    public float mask_uv_top { get; set; }
    public float mask_uv_width { get; set; }
    public float mask_uv_height { get; set; }
    public Vector2 mask_uv_size { get; set; }

    // In points: where the piece begins, from each edge.
    public float MaskBorderLeft { get; set; }
    public float MaskBorderRight { get; set; }
    public float MaskBorderTop { get; set; }
    public float MaskBorderBottom { get; set; }

    public Vector2 ScaledUVMaskSize => SizeOf(mask_uv_size, MaskTex);

    /// <summary>0 whole, 1 with the whole piece cut out.</summary>
    public float ShareCutoutProgress
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            ShowFrame();
            UpdateMesh();
            Follower?.ShareCutoutProgress = value;
        }
    }

    public override void OnLayout()
    {
        if (size != _builtFor)
            MaskBorderLeft = MaskBorderRight = (Size(true).X - mask_uv_width) / 2;
        base.OnLayout();
    }

    public override void UpdateMesh()
    {
        if (ActualMaterial is not { } material)
            return;

        // A new material, as for another density, doesn't know the mask yet.
        if (Mask != null && material.Texture(MaskTex) != Mask)
            OwnMaterial()!.Set(MaskTex, Mask);
        _builtFor = size;
        if (material.Has(MaskTex))
            UpdateMasked();
        else
            base.UpdateMesh();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowFrame();
    }

    private void ShowFrame()
    {
        var frame = (int)((ShareCutoutProgress * LastFrame) + 0.5f);
        (mask_uv_left, mask_uv_top) = (mask_uv_width * (frame % Columns), (mask_uv_width * (1 + (frame / Columns))) - mask_uv_height);
    }

    private void UpdateMasked()
    {
        var (picture, mask) = (ScaledUVSize(), ScaledUVMaskSize);
        if (Mesh == null || picture.X == 0 || picture.Y == 0 || mask.X == 0 || mask.Y == 0)
            return;
        if (Mesh.Triangles().Length != maskedTriangles.Length)
            Mesh.Clear();

        var (scale, points) = (PixelScale, Size(true));
        Span<float> x = stackalloc float[Side], y = stackalloc float[Side];
        Span<float> across = stackalloc float[Side], up = stackalloc float[Side], maskAcross = stackalloc float[Side], maskUp = stackalloc float[Side];
        Places(x, points.X, (BorderLeft, BorderRight), (MaskBorderLeft, MaskBorderRight), 1);
        Places(y, points.Y, (BorderBottom, BorderTop), (MaskBorderBottom, MaskBorderTop), 1);
        Places(across, uv_width, (BorderLeft, BorderRight), (MaskBorderLeft, MaskBorderRight), Stretch(uv_width, points.X, BorderLeft + BorderRight));
        Places(up, uv_height, (BorderBottom, BorderTop), (MaskBorderBottom, MaskBorderTop), Stretch(uv_height, points.Y, BorderBottom + BorderTop));
        MaskPlaces(maskAcross, mask_uv_width, (BorderLeft, BorderRight), (MaskBorderLeft, MaskBorderRight));
        MaskPlaces(maskUp, mask_uv_height, (BorderBottom, BorderTop), (MaskBorderBottom, MaskBorderTop));

        Span<Vector3> positions = stackalloc Vector3[Side * Side];
        Span<Vector2> uvs = stackalloc Vector2[Side * Side], maskUvs = stackalloc Vector2[Side * Side];
        for (var i = 0; i < positions.Length; i++)
        {
            var (column, row) = (i / Side, i % Side);
            positions[i] = new((x[column] - (points.X / 2)) * scale, (y[row] - (points.Y / 2)) * scale, 0);
            uvs[i] = ToUv(uv_left + across[column], uv_top + uv_height - up[row], picture);
            maskUvs[i] = ToUv(mask_uv_left + maskAcross[column], mask_uv_top + mask_uv_height - maskUp[row], mask);
        }

        Mesh.SetPositions(positions);
        Mesh.SetUv0(uvs);
        Mesh.SetUv1(maskUvs);
        Mesh.SetTriangles(maskedTriangles);
        Mesh.ComputeBounds();
    }

    private static float Stretch(float length, float points, float borders) => points == borders ? 0 : (length - borders) / (points - borders);

    /// <summary>The borders of the nine-slice and of the mask along one side, from 0 to its length.</summary>
    /// <param name="stretch">How much of this length the middle takes for each point.</param>
    private static void Places(Span<float> places, float length, (float Low, float High) own, (float Low, float High) mask, float stretch)
    {
        places[0] = 0;
        places[1] = Math.Min(own.Low, mask.Low);
        places[2] = own.Low + (Math.Max(0, mask.Low - own.Low) * stretch);
        places[3] = length - own.High - (Math.Max(0, mask.High - own.High) * stretch);
        places[4] = length - Math.Min(own.High, mask.High);
        places[5] = length;
    }

    private static void MaskPlaces(Span<float> places, float length, (float Low, float High) own, (float Low, float High) mask)
    {
        (places[0], places[1], places[2]) = (0, 0, Math.Max(0, own.Low - mask.Low));
        (places[3], places[4], places[5]) = (length - Math.Max(0, own.High - mask.High), length, length);
    }
}
