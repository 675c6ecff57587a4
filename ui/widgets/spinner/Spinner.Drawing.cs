using System.Numerics;

namespace Ostrel;

// The drum's picture: a strip that moves over a body that doesn't. Beside the sharp strip lie copies blurred by motion.
public partial class Spinner
{
    private static readonly int[] _triIndices = [0, 1, 2, 3, 2, 1];

    // The first speed that is higher than the drum's leads to the strip of the same number; faster than all of them it is the last.
    private static readonly double[] _blurSpeeds = [-400, -100, 100, 400];
    private static readonly int[] _blurStrips = [4, 3, 0, 1, 2];

    private readonly Vector3[] _vertices = new Vector3[4];
    private readonly Vector2[] _uVs = new Vector2[4];
    private readonly Vector2[] _uv2s = new Vector2[4];
    private float _texWidth;
    private float _texHeight;

    /// <summary>How many blurred strips there are, each beside the other, away from the sharp one.</summary>
    public int UvBlurLevels { get; set; }

    /// <summary>After so many design pixels the strip looks the same again.</summary>
    public float RepeatPos { get; set; } = 80;

    /// <summary>Design pixels of the strip that pass in one position.</summary>
    public float UvPerPos { get; set; } = 1;

    /// <summary>The strip moves by whole device pixels, which keeps thin lines sharp.</summary>
    public bool MovesByPixels { get; set; }

    // The body, in design pixels.
    public float BackUvLeft { get; set; }
    public float BackUvTop { get; set; }
    public float BackUvWidth { get; set; } = 48;
    public float BackUvHeight { get; set; } = 640;

    /// <summary>Distance of the picture from the control's left and bottom edge, in points.</summary>
    public Vector2 InsetMin { get; set; }

    /// <summary>Distance of the picture from the control's right and top edge, in points.</summary>
    public Vector2 InsetMax { get; set; }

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

        (_texWidth, _texHeight) = (picture.X, picture.Y);

        // A strip longer than its picture shows it again and again. Each density has a picture of its own.
        if (UvScale * UvWidth > _texWidth || UvScale * UvHeight > _texHeight)
            RealTex.Wrap = Wrap.Repeat;
        var lower = (-PixelSize / 2) + (InsetMin * PixelScale);
        var upper = (PixelSize / 2) - (InsetMax * PixelScale);
        (_vertices[0], _vertices[1]) = (new(lower, 0), new(upper.X, lower.Y, 0));
        (_vertices[2], _vertices[3]) = (new(lower.X, upper.Y, 0), new(upper, 0));
        Mesh.SetPositions(_vertices);
        Mesh.SetTriangles(_triIndices);
        SetUV();
        Mesh.ComputeBounds();
    }

    /// <summary>Shows the strip at the present position and speed.</summary>
    public void SetUV()
    {
        if (Mesh == null || Mesh.VertexCount == 0)
            return;
        var isVertical = Direction == SliderType.VERTICAL;
        var shift = (float)MathEx.Remainder(SliderPos, RepeatPos);
        shift = UvPerPos * (MovesByPixels ? WholePixel(shift) : shift);
        var strip = -BlurLevel() * (isVertical ? UvWidth : UvHeight);
        var (left, top) = isVertical ? (UvLeft + strip, UvTop + shift) : (UvLeft + shift, UvTop + strip);
        FillUV(_uVs, UvScale * left, UvScale * top, UvScale * UvWidth, UvScale * UvHeight, _texWidth, _texHeight);
        FillUV(_uv2s, UvScale * BackUvLeft, UvScale * BackUvTop, UvScale * BackUvWidth, UvScale * BackUvHeight, _texWidth, _texHeight);
        Mesh.SetUv0(_uVs);
        Mesh.SetUv1(_uv2s);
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
        if (UvBlurLevels < 1)
            return 0;
        var i = 0;
        while (i < _blurSpeeds.Length && SliderSpeed >= _blurSpeeds[i])
            i++;
        return Math.Min(_blurStrips[i], UvBlurLevels);
    }
}
