using System.Numerics;

namespace Ostrel;

// The drum's picture: a strip that moves over a body that doesn't. Beside the sharp strip lie copies blurred by motion.
public partial class Spinner
{
    private static readonly int[] triIndices = [0, 1, 2, 3, 2, 1];

    // The first speed that is higher than the drum's leads to the strip of the same number; faster than all of them it is the last.
    private static readonly double[] BlurSpeeds = [-400, -100, 100, 400];
    private static readonly int[] BlurStrips = [4, 3, 0, 1, 2];

    private readonly Vector3[] vertices = new Vector3[4];
    private readonly Vector2[] UVs = new Vector2[4];
    private readonly Vector2[] UV2s = new Vector2[4];
    private float texWidth;
    private float texHeight;

    /// <summary>How many blurred strips there are, each beside the other, away from the sharp one.</summary>
    public int uv_blur_levels { get; set; }

    /// <summary>After so many design pixels the strip looks the same again.</summary>
    public float repeat_pos { get; set; } = 80;

    /// <summary>Design pixels of the strip that pass in one position.</summary>
    public float uv_per_pos { get; set; } = 1;

    /// <summary>The strip moves by whole device pixels, which keeps thin lines sharp.</summary>
    public bool movesByPixels { get; set; }

    // The body, in design pixels.
    public float back_uv_left { get; set; }
    public float back_uv_top { get; set; }
    public float back_uv_width { get; set; } = 48;
    public float back_uv_height { get; set; } = 640;

    /// <summary>Distance of the picture from the control's left and bottom edge, in points.</summary>
    public Vector2 insetMin { get; set; }

    /// <summary>Distance of the picture from the control's right and top edge, in points.</summary>
    public Vector2 insetMax { get; set; }

    public override void UpdateMesh()
    {
        if (Mesh == null || Renderer?.SharedMaterial == null)
            return;
        if (RealTex == null)
        {
            Log.Error($"spinner:{SceneObject.Name} no _MainTex_ texture");
            return;
        }

        var picture = ScaledUVSize();
        if (picture.X == 0 || picture.Y == 0)
        {
            Log.Error($"spinner:{SceneObject.Name} zero size texture");
            return;
        }

        (texWidth, texHeight) = (picture.X, picture.Y);

        // A strip longer than its picture shows it again and again. Each density has a picture of its own.
        if (uvScale * uv_width > texWidth || uvScale * uv_height > texHeight)
            RealTex.Wrap = Wrap.Repeat;
        var lower = (-size / 2) + (insetMin * PixelScale);
        var upper = (size / 2) - (insetMax * PixelScale);
        (vertices[0], vertices[1]) = (new(lower, 0), new(upper.X, lower.Y, 0));
        (vertices[2], vertices[3]) = (new(lower.X, upper.Y, 0), new(upper, 0));
        Mesh.SetPositions(vertices);
        Mesh.SetTriangles(triIndices);
        SetUV();
        Mesh.ComputeBounds();
    }

    /// <summary>Shows the strip at the present position and speed.</summary>
    public void SetUV()
    {
        if (Mesh == null || Mesh.VertexCount == 0)
            return;
        var isVertical = sliderType == SliderType.VERTICAL;
        var shift = (float)MathEx.Remainder(sliderPos, repeat_pos);
        shift = uv_per_pos * (movesByPixels ? WholePixel(shift) : shift);
        var strip = -BlurLevel() * (isVertical ? uv_width : uv_height);
        var (left, top) = isVertical ? (uv_left + strip, uv_top + shift) : (uv_left + shift, uv_top + strip);
        FillUV(UVs, uvScale * left, uvScale * top, uvScale * uv_width, uvScale * uv_height, texWidth, texHeight);
        FillUV(UV2s, uvScale * back_uv_left, uvScale * back_uv_top, uvScale * back_uv_width, uvScale * back_uv_height, texWidth, texHeight);
        Mesh.SetUv0(UVs);
        Mesh.SetUv1(UV2s);
    }

    /// <summary>Texture coordinates of a rectangle that counts from the picture's upper left corner.</summary>
    public static void FillUV(Span<Vector2> uvs, float uv_left, float uv_top, float uv_width, float uv_height, float ww, float hh)
    {
        var (left, right) = (uv_left / ww, (uv_left + uv_width) / ww);
        var (bottom, top) = (1 - ((uv_top + uv_height) / hh), 1 - (uv_top / hh));
        (uvs[0], uvs[1], uvs[2], uvs[3]) = (new(left, bottom), new(right, bottom), new(left, top), new(right, top));
    }

    private int BlurLevel()
    {
        if (uv_blur_levels < 1)
            return 0;
        var i = 0;
        while (i < BlurSpeeds.Length && sliderSpeed >= BlurSpeeds[i])
            i++;
        return Math.Min(BlurStrips[i], uv_blur_levels);
    }
}
