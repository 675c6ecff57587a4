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
    public Color ChannelWeights { get; set; } = MaskChannel.Alpha;
    public Sprite? Sprite { get; set; }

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
        _spriteRenderer ??= Sprite?.SceneObject.Get<MeshRenderer>();
        if (_spriteRenderer == null || Sprite == null)
            return;
        _spriteRenderer.Enabled = false;
        var size = Sprite.ExpectedSize(this, false);
        var parameters = new MaterialParameters(ToVector(new(-size.X / 2, -size.Y / 2, size.X, size.Y)), FrameOf(Sprite), ChannelWeights,
            SceneObject.LocalToWorld.Inverse, Sprite.RealTex);
        if (_textMaterial != null)
            parameters.Apply(_textMaterial);
        foreach (var each in _renderedObjects)
            if (!each.IsText && each.Transform is { Active: true } && each.Renderer is { } renderer)
                parameters.Apply(renderer.Material);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Sprite ??= this.GetChild<Sprite>("mask");
    }

    protected override void OnDestroy()
    {
        _textMaterial?.Dispose();
        base.OnDestroy();
    }

    /// <summary>Left, bottom, right and top of what the sprite shows, as shares of its whole picture.</summary>
    private static Vector4 FrameOf(Sprite shown)
    {
        var whole = shown.UvSize.LengthSquared() < 1e-10f ? shown.ScaledUVSize() / shown.PixelScale : shown.UvSize;
        return ToVector(new(shown.UvLeft / whole.X, (whole.Y - shown.UvTop - shown.UvHeight) / whole.Y,
            shown.UvWidth / whole.X, shown.UvHeight / whole.Y));
    }

    public static class MaskChannel
    {
        public static readonly Color Alpha = new(0, 0, 0, 1);
        public static readonly Color Red = new(1, 0, 0, 0);
        public static readonly Color Green = new(0, 1, 0, 0);
        public static readonly Color Blue = new(0, 0, 1, 0);
        public static readonly Color Gray = new(1 / 3f, 1 / 3f, 1 / 3f, 0);
    }

    private readonly record struct MaterialParameters(Vector4 MaskRect, Vector4 MaskRectUV, Color MaskChannelWeights, Matrix4 WorldToMask, Texture? Texture)
    {
        private static readonly PropertyId _mask = "_OstrelMask";
        private static readonly PropertyId _maskRect = "_OstrelMask_Rect";
        private static readonly PropertyId _maskUVRect = "_OstrelMask_UVRect";
        private static readonly PropertyId _weights = "_OstrelMask_ChannelWeights";
        private static readonly PropertyId _worldToMask = "_OstrelMask_WorldToMask";

        public void Apply(Material? material)
        {
            if (material == null)
                return;

            // Without a texture the shader's own white one counts.
            if (Texture != null)
                material.Set(_mask, Texture);
            material.Set(_maskRect, MaskRect);
            material.Set(_maskUVRect, MaskRectUV);
            material.Set(_weights, MaskChannelWeights);
            material.Set(_worldToMask, WorldToMask);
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
