namespace Ostrel;

/// <summary>Tells layouts that the window has another size. By then density, size class and interface scales are new.</summary>
[Order(-700)]
public sealed class Orientation : Singleton<Orientation>
{
    private bool _hasChanged;

    public event Action? OrientationChanged;

    protected override void OnCreate() => Screen.Changed += Renew;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Screen.Changed -= Renew;
    }

    protected override void OnUpdate()
    {
        if (!_hasChanged)
            return;
        _hasChanged = false;
        OrientationChanged?.Invoke();
    }

    private void Renew()
    {
        Device.ResetDPI();
        Utils.ResetPixelScale();
        _hasChanged = true;
    }
}
