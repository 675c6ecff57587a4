namespace Ostrel;

/// <summary>With the night colours on it leaves nothing of its camera's picture but the red light: for what no style sheet colours.</summary>
internal sealed class RedLight : Component
{
    private readonly Material _red = new(Shader.Find("sprite+OPAQUE"));

    protected override void OnCreate()
    {
        _red.Set("_Color", new Color(1, 0, 0));
        Styles.Instance.OnModeChanged += Follow;
        Follow();
    }

    protected override void OnImage(Texture source, RenderTarget? target) => Gpu.Copy(source, target, _red);

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= Follow;
        _red.Dispose();
    }

    private void Follow() => Enabled = Styles.Instance.CurrentModeTag?.StartsWith("night", StringComparison.Ordinal) == true;
}
