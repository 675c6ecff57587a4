using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Light that spreads from the Sun over the finished sky: the Sun alone is drawn small, blurred, and laid over its place.</summary>
/// <remarks>Stands on the object of the Sun's renderer. The Moon before the Sun takes its part of the light away.</remarks>
public sealed class EffectSun : Component
{
    private const string SkyCamera = "ObserverCamera";
    private const int SmallestSide = 64;
    private const int AddPass = 2;

    private static readonly PropertyId ParameterId = "_Parameter", MainTexId = "_MainTex";

    private Material effectMaterial = null!;
    private Camera maskCamera = null!;
    private Camera? observerCamera;
    private RenderTarget? maskTexture;
    private Rect effectRect;

    /// <summary>Set in the template: pixels round the Sun.</summary>
    public int border { get; set; }
    public Shader maskShader { get; set; } = Shader.Find("sun-mask")!;
    public Shader effectShader { get; set; } = Shader.Find("sun-glow")!;

    /// <summary>Pixels of the picture for one of the blurred Sun, along each side.</summary>
    public int downsample { get; set; } = 2;
    public int blurIterations { get; set; } = 2;

    /// <summary>Step of the blur as a share of the small picture.</summary>
    public float blurSize { get; set; } = 0.01f;

    /// <summary>Of the small picture: too small a one would flicker while the Sun moves.</summary>
    public static (int Width, int Height) MaskSize(Rect rect, int downsample)
    {
        var (width, height) = ((int)(rect.Width / downsample), (int)(rect.Height / downsample));
        return width < SmallestSide || height < SmallestSide ? (SmallestSide, SmallestSide) : (width, height);
    }

    /// <summary>Of a camera that shows only a part of another one's picture.</summary>
    public static Matrix4 Crop(Matrix4 projection, Rect part, float width, float height)
    {
        var toMiddle = new Vector3(1 - ((part.X + (part.Width / 2)) * 2 / width), 1 - ((part.Y + (part.Height / 2)) * 2 / height), 0);
        return Matrix4.Product(Matrix4.Scale(new(width / part.Width, height / part.Height, 1)), Matrix4.Translation(toMiddle), projection);
    }

    protected override void OnEnable()
    {
        effectMaterial = new Material(effectShader);
        maskCamera = new SceneObject("MaskCamera").Add<Camera>(camera => camera.Enabled = false);
        observerCamera = SceneObject.FindAny(SkyCamera)?.Get<Camera>();
    }

    protected override void OnDisable()
    {
        maskTexture?.Return();
        maskTexture = null;
        effectMaterial.Dispose();
        if (maskCamera.IsAlive())
            maskCamera.SceneObject.Destroy();
    }

    protected override void OnLateUpdate()
    {
        if (VisualState.SupportSunEffect?.Invoke() != true || !observerCamera.IsAlive())
            return;
        effectRect = SceneObject.GetObjectScreenRect(observerCamera!, border);
        if (effectRect.Width < 1 || effectRect.Height < 1)
            return;
        var (width, height) = MaskSize(effectRect, downsample);
        if (maskTexture is { } old && (old.Width, old.Height) != (width, height))
        {
            old.Return();
            maskTexture = null;
        }

        maskTexture ??= RenderTarget.Take(width, height);
        maskCamera.CopyFrom(observerCamera!);
        (maskCamera.Clear, maskCamera.Background, maskCamera.Area, maskCamera.Target) = (Clear.Color, default, null, maskTexture);
        maskCamera.CustomProjection = Crop(observerCamera!.Projection, effectRect, observerCamera.PixelWidth, observerCamera.PixelHeight);
        maskCamera.Render(maskShader, "RenderType");
        maskCamera.Target = null;
        Blur(maskTexture);
    }

    protected override void OnDrawn(Camera camera)
    {
        if (maskTexture == null || camera != observerCamera || effectRect.Width < 1 || effectRect.Height < 1 || VisualState.SupportSunEffect?.Invoke() != true)
            return;
        effectMaterial.Set(MainTexId, maskTexture);
        GLExt.DrawQuad(effectRect, effectMaterial, AddPass);
    }

    private void Blur(RenderTarget source)
    {
        var other = RenderTarget.Take(source.Width, source.Height, 0);
        for (var i = 0; i < blurIterations; i++)
        {
            effectMaterial.Set(ParameterId, new Vector4((blurSize * source.Width) + i, (blurSize * source.Height) + i, 0, 1));
            Pass(source, other, 0);
            Pass(other, source, 1);
        }

        other.Return();
    }

    private void Pass(RenderTarget from, RenderTarget to, int pass)
    {
        Gpu.Push(to);
        Gpu.Clear(default(Color));
        effectMaterial.Set(MainTexId, from);
        GLExt.DrawQuad(new Rect(0, 0, to.Width, to.Height), effectMaterial, pass);
        Gpu.Pop();
    }
}
