using Ostrel.Orvid;

namespace Ostrel.NoctovaPro.Settings;

/// <summary>Whether the picture of a camera stands behind the sky: the live one, or that of a photo which is drawn anew.</summary>
public sealed class RealityPlaneState : IRealityPlaneState
{
    private readonly RealityPlane? _realityPlane;

    public RealityPlaneState()
    {
        _realityPlane = ServiceInitializer.Instance<RealityPlane>();
        _realityPlane?.RealityChanged += _ => Tell();
    }

    public event Action<bool>? RealityChanged;

    public bool Opened => Effects || _realityPlane is { Opened: true };

    /// <summary>The photo editor draws a sky that was taken over a camera's picture.</summary>
    public bool Effects
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Tell();
        }
    }

    private void Tell() => RealityChanged?.Invoke(Opened);
}
