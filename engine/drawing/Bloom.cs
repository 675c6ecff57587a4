namespace Ostrel;

/// <summary>Spreads and adds what is bright. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class Bloom : Component
{
    public float Intensity { get; set; } = 1;
    public void Apply(Texture source, RenderTarget? target) => throw new NotImplementedException();
}
