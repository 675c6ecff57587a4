using System.Numerics;

namespace Ostrel;

/// <summary>A control that draws a rectangle of a picture on a mesh of its own.</summary>
/// <remarks>
/// The rectangle is given in design pixels from the picture's upper left corner, whatever density was loaded.
/// Sprites without a texture of their own share their material, and so are drawn together.
/// </remarks>
public abstract partial class SpriteBase : Colored
{
    private const float Nothing = 1e-10f;

    private Vector2 _prevWorldSize;
    private Vector2 _prevBaseSize;

    public float UvLeft { get; set; }
    public float UvTop { get; set; }
    public float UvWidth { get; set; }
    public float UvHeight { get; set; }

    /// <summary>Size of the whole picture in design pixels; 0 takes the texture's own.</summary>
    public Vector2 UvSize { get; set; }

    /// <summary>Takes the place of the colour with its opacity.</summary>
    public Func<Color>? GetFinalColor { get; set; }

    public Color ColorWithFinalAlpha => Color with { A = Color.A * FinalAlpha };

    /// <summary>Pixels of the loaded variant for each design pixel.</summary>
    protected float UvScale { get; private set; } = 1;

    protected MeshRenderer? Renderer { get; private set; }
    protected Mesh? Mesh { get; private set; }

    public override void OnLayout()
    {
        ApplyChanges();
        var (shown, picture) = (PixelSize, ScaledUVSize());
        if ((shown - _prevWorldSize).LengthSquared() >= Nothing || (picture - _prevBaseSize).LengthSquared() >= Nothing)
        {
            (_prevWorldSize, _prevBaseSize) = (shown, picture);
            UpdateMesh();
            UpdateColors();
        }
        else if (Differ(WantedColor, FinalColor))
        {
            UpdateColors();
        }
    }

    /// <summary>Gives the whole mesh the colour that is due.</summary>
    public virtual void UpdateColors()
    {
        FinalColor = WantedColor;
        if (Mesh == null)
            return;
        Span<Color> colors = stackalloc Color[Mesh.VertexCount];
        colors.Fill(FinalColor);
        Mesh.SetColors(colors);
    }

    /// <summary>Size of the whole picture in pixels of the loaded variant.</summary>
    public virtual Vector2 ScaledUVSize() => SizeOf(UvSize, _mainTex);

    /// <summary>Builds the mesh for the control's size.</summary>
    public abstract void UpdateMesh();

    /// <summary>Shows the same part of the picture as another sprite.</summary>
    public void CopyUV(SpriteBase? other)
    {
        if (other == null)
            return;
        UvLeft = other.UvLeft;
        UvTop = other.UvTop;
        UvWidth = other.UvWidth;
        UvHeight = other.UvHeight;
        UvSize = other.UvSize;
        UpdateMesh();
        UpdateColors();
    }

    /// <summary>Shows the same part of the picture as another icon, and leans as that does.</summary>
    public void CopyIcon(SpriteBase other)
    {
        CopyUV(other);
        SceneObject.LocalRotation = other.SceneObject.LocalRotation;
    }

    protected override void Ended()
    {
        base.Ended();
        Mesh?.Dispose();
    }

    /// <summary>Makes sure that there is a mesh and something that draws it.</summary>
    protected void CheckMesh()
    {
        Mesh ??= new Mesh { Name = "sprite" };
        Renderer ??= SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
        Renderer.Mesh = Mesh;
    }

    /// <summary>Lower left and upper right corner of what is drawn, from the control's middle. One that begins on a whole pixel ends on one too.</summary>
    protected (Vector2 Lower, Vector2 Upper) Corners
    {
        get
        {
            var half = PixelSize / 2;
            return (-half, RoundPixel ? new Vector2(Whole(PixelSize.X), Whole(PixelSize.Y)) - half : half);

            // A thin line never vanishes.
            static float Whole(float length) => length > 0 ? Math.Max(1, MathF.Floor(length + 0.5f)) : 0;
        }
    }

    /// <summary>Texture coordinates of a place in design pixels, y from the top.</summary>
    protected Vector2 ToUv(float x, float y, Vector2 pictureSize) => new(UvScale * x / pictureSize.X, 1 - (UvScale * y / pictureSize.Y));

    /// <summary>The given size, or that of the texture in the material.</summary>
    protected Vector2 SizeOf(Vector2 designSize, PropertyId texture) =>
        designSize.LengthSquared() < Nothing && ActualMaterial?.Texture(texture) is { } found ? new(found.Width, found.Height) : designSize * UvScale;

    private Color WantedColor => GetFinalColor?.Invoke() ?? ColorWithFinalAlpha;

    private static bool Differ(Color a, Color b) => new Vector4(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A).LengthSquared() >= Nothing;
}
