namespace Ostrel;

/// <summary>Hands out the one material of texts that have links in them.</summary>
public sealed class MaterialsContainer : Component
{
    private Material? _textAlphaMaterialInstance;

    public Material? TextAlphaSource { get; set; }

    /// <summary>Shared by all who ask. None without a material to copy.</summary>
    public Material? TextAlphaMaterial => _textAlphaMaterialInstance ??= TextAlphaSource == null ? null : new Material(TextAlphaSource);

    protected override void OnCreate() => TextAlphaSource ??= Resources.Load<Material>("Materials/TaggedTextWithAlpha");

    protected override void OnDestroy() => _textAlphaMaterialInstance?.Dispose();
}
