namespace Ostrel;

/// <summary>Maps bright colours into what a screen shows. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class ToneMapping : Component
{
    private Material? _material;

    /// <summary>Takes the place of "tone-map".</summary>
    public Shader? Shader { get; set; }

    /// <summary>The source may be a target, but not the one that is written.</summary>
    public void Apply(Texture source, RenderTarget? target)
    {
        _material ??= Material.ForEngine("tone-map");
        if (Shader != null)
            _material.Shader = Shader;
        Gpu.Copy(source, target, _material);
    }
}
