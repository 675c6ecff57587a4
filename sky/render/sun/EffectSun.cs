using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Light that spreads from the Sun over the finished sky: the Sun alone is drawn small, blurred, and laid over its place.</summary>
/// <remarks>Stands on the object of the Sun's renderer. The Moon before the Sun takes its part of the light away.</remarks>
public sealed class EffectSun : Component
{
    private const string SkyCamera = "ObserverCamera";
    private const int SmallestSide = 64;
    private const int AddPass = 2;

    private static readonly PropertyId _parameterId = "_Parameter", _mainTexId = "_MainTex";

    private Material _effectMaterial = null!;
    private Camera _maskCamera = null!;
    private Camera? _observerCamera;
    private RenderTarget? _maskTexture;
    private Rect _effectRect;

    /// <summary>Set in the template: pixels round the Sun.</summary>
    public int Border { get; set; }
    public Shader MaskShader { get; set; } = Shader.Find("sun-mask")!;
    public Shader EffectShader { get; set; } = Shader.Find("sun-glow")!;

    /// <summary>Pixels of the picture for one of the blurred Sun, along each side.</summary>
    public int Downsample { get; set; } = 2;
    public int BlurIterations { get; set; } = 2;

    /// <summary>Step of the blur as a share of the small picture.</summary>
    public float BlurSize { get; set; } = 0.01f;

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
        _effectMaterial = new Material(EffectShader);
        _maskCamera = new SceneObject("MaskCamera").Add<Camera>(camera => camera.Enabled = false);
        _observerCamera = SceneObject.FindAny(SkyCamera)?.Get<Camera>();
    }

    protected override void OnDisable()
    {
        _maskTexture?.Return();
        _maskTexture = null;
        _effectMaterial.Dispose();
        if (_maskCamera.IsAlive())
            _maskCamera.SceneObject.Destroy();
    }

    protected override void OnLateUpdate()
    {
        if (VisualState.SupportSunEffect?.Invoke() != true || !_observerCamera.IsAlive())
            return;
        _effectRect = SceneObject.GetObjectScreenRect(_observerCamera!, Border);
        if (_effectRect.Width < 1 || _effectRect.Height < 1)
            return;
        var (width, height) = MaskSize(_effectRect, Downsample);
        if (_maskTexture is { } old && (old.Width, old.Height) != (width, height))
        {
            old.Return();
            _maskTexture = null;
        }

        _maskTexture ??= RenderTarget.Take(width, height);
        _maskCamera.CopyFrom(_observerCamera!);
        (_maskCamera.Clear, _maskCamera.Background, _maskCamera.Area, _maskCamera.Target) = (Clear.Color, default, null, _maskTexture);
        _maskCamera.CustomProjection = Crop(_observerCamera!.Projection, _effectRect, _observerCamera.PixelWidth, _observerCamera.PixelHeight);
        _maskCamera.Render(MaskShader, "RenderType");
        _maskCamera.Target = null;
        Blur(_maskTexture);
    }

    protected override void OnDrawn(Camera camera)
    {
        if (_maskTexture == null || camera != _observerCamera || _effectRect.Width < 1 || _effectRect.Height < 1 || VisualState.SupportSunEffect?.Invoke() != true)
            return;
        _effectMaterial.Set(_mainTexId, _maskTexture);
        GLExt.DrawQuad(_effectRect, _effectMaterial, AddPass);
    }

    private void Blur(RenderTarget source)
    {
        var other = RenderTarget.Take(source.Width, source.Height, 0);
        for (var i = 0; i < BlurIterations; i++)
        {
            _effectMaterial.Set(_parameterId, new Vector4((BlurSize * source.Width) + i, (BlurSize * source.Height) + i, 0, 1));
            Pass(source, other, 0);
            Pass(other, source, 1);
        }

        other.Return();
    }

    private void Pass(RenderTarget from, RenderTarget to, int pass)
    {
        Gpu.Push(to);
        Gpu.Clear(default(Color));
        _effectMaterial.Set(_mainTexId, from);
        GLExt.DrawQuad(new Rect(0, 0, to.Width, to.Height), _effectMaterial, pass);
        Gpu.Pop();
    }
}
