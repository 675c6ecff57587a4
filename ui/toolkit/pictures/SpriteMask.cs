using System.Numerics;

namespace Ostrel;

/// <summary>Weakens texts and pictures by a mask picture that lies over them, wherever they move.</summary>
/// <remarks>The mask is the child "mask"; it isn't drawn itself. What is registered follows with the next layout.</remarks>
public class SpriteMask : Control
{
    private readonly List<RenderedObject> _renderedObjects = [];
    private Material? _textMaterial;
    private MeshRenderer? _spriteRenderer;

    /// <summary>Which channels of the mask count.</summary>
    public Color ChannelWeights { get; set; } = MaskChannel.alpha;
    public Sprite? sprite { get; set; }

    public static Vector4 ToVector(Rect r) => new(r.X, r.Y, r.X + r.Width, r.Y + r.Height);

    /// <summary>The object of a text, or of anything else that is drawn by a mesh.</summary>
    public void Add(SceneObject t) => _renderedObjects.Add(new RenderedObject(this, t));

    public void Remove(SceneObject t)
    {
        var index = _renderedObjects.FindIndex(each => each.Transform == t);
        if (index >= 0)
            _renderedObjects.RemoveAt(index);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        _spriteRenderer ??= sprite?.SceneObject.Get<MeshRenderer>();
        if (_spriteRenderer == null || sprite == null)
            return;
        _spriteRenderer.Enabled = false;
        var size = sprite.expected_size(this, false);
        var parameters = new MaterialParameters(ToVector(new(-size.X / 2, -size.Y / 2, size.X, size.Y)), FrameOf(sprite), ChannelWeights,
            SceneObject.LocalToWorld.Inverse, sprite.RealTex);
        if (_textMaterial != null)
            parameters.Apply(_textMaterial);
        foreach (var each in _renderedObjects)
            if (!each.IsText && each.Transform is { Active: true } && each.Renderer is { } renderer)
                parameters.Apply(renderer.Material);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        sprite ??= this.GetChild<Sprite>("mask");
    }

    protected override void OnDestroy()
    {
        _textMaterial?.Dispose();
        base.OnDestroy();
    }

    /// <summary>Left, bottom, right and top of what the sprite shows, as shares of its whole picture.</summary>
    private static Vector4 FrameOf(Sprite shown)
    {
        var whole = shown.uv_size.LengthSquared() < 1e-10f ? shown.ScaledUVSize() / shown.PixelScale : shown.uv_size;
        return ToVector(new(shown.uv_left / whole.X, (whole.Y - shown.uv_top - shown.uv_height) / whole.Y,
            shown.uv_width / whole.X, shown.uv_height / whole.Y));
    }

    public static class MaskChannel
    {
        public static readonly Color alpha = new(0, 0, 0, 1);
        public static readonly Color red = new(1, 0, 0, 0);
        public static readonly Color green = new(0, 1, 0, 0);
        public static readonly Color blue = new(0, 0, 1, 0);
        public static readonly Color gray = new(1 / 3f, 1 / 3f, 1 / 3f, 0);
    }

    private readonly record struct MaterialParameters(Vector4 maskRect, Vector4 maskRectUV, Color maskChannelWeights, Matrix4 worldToMask, Texture? texture)
    {
        private static readonly PropertyId Mask = "_OstrelMask";
        private static readonly PropertyId MaskRect = "_OstrelMask_Rect";
        private static readonly PropertyId MaskUVRect = "_OstrelMask_UVRect";
        private static readonly PropertyId Weights = "_OstrelMask_ChannelWeights";
        private static readonly PropertyId WorldToMask = "_OstrelMask_WorldToMask";

        public void Apply(Material? material)
        {
            if (material == null)
                return;

            // Without a texture the shader's own white one counts.
            if (texture != null)
                material.Set(Mask, texture);
            material.Set(MaskRect, maskRect);
            material.Set(MaskUVRect, maskRectUV);
            material.Set(Weights, maskChannelWeights);
            material.Set(WorldToMask, worldToMask);
        }
    }

    /// <summary>All texts share one material, and so are drawn together.</summary>
    private sealed class RenderedObject
    {
        private Renderer? _renderer;

        public RenderedObject(SpriteMask mask, SceneObject transform)
        {
            Transform = transform;
            if (transform.Get<SpriteText>() is not { } text)
                return;
            IsText = true;
            text.TextMaterial = mask._textMaterial ??= new Material(Resources.Load<Material>("Materials/TextWithMask")!);
        }

        public SceneObject Transform { get; }
        public bool IsText { get; }
        public Renderer? Renderer => _renderer.IsAlive() ? _renderer : _renderer = Transform.Get<MeshRenderer>();
    }
}
