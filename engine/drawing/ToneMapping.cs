namespace Ostrel;

/// <summary>Maps bright colours into what a screen shows. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class ToneMapping : Component
{
    public Shader? Shader { get; set; }
    public void Apply(Texture source, RenderTarget? target) => throw new NotImplementedException();
}
