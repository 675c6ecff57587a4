namespace Ostrel;

/// <summary>Maps bright colours into what a screen shows. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class ToneMapping : Component
{
    private static readonly PropertyId _strengthId = "_Strength";

    private Material? _material;
    private Material? _glowing;

    /// <summary>Takes the place of "tone-map".</summary>
    public Shader? Shader { get; set; }

    /// <summary>0 leaves the colours as they are.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>The source may be a target, but not the one that is written.</summary>
    /// <param name="glow">Added before, in the same pass over the picture.</param>
    public void Apply(Texture source, RenderTarget? target, Bloom? glow = null)
    {
        var material = glow == null ? _material ??= Material.ForEngine("tone-map") : _glowing ??= Material.ForEngine("tone-map+GLOW");
        if (Shader != null)
            material.Shader = Shader;
        material.Set(_strengthId, Strength);
        if (glow == null)
            Gpu.Copy(source, target, material);
        else
            glow.Add(source, target, material);
    }
}
