using System.Collections;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A disc that goes on tick by tick while something is worked out. What is done at once doesn't flash it up.</summary>
public sealed class TickDiskControl : Control
{
    private const float TickDegrees = -30;
    private const float QuietSeconds = 0.3f;

    private Routine? _ticking;

    public Sprite? DiskIcon { get; set; }
    public float TicksPerSecond { get; set; } = 1;

    protected override void OnEnable()
    {
        base.OnEnable();
        _ticking = Run(Tick());
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Stop(_ticking);
    }

    private IEnumerator Tick()
    {
        Alpha = 0;
        yield return Wait.Seconds(QuietSeconds);
        Alpha = 1;
        while (true)
        {
            if (DiskIcon != null)
                DiskIcon.SceneObject.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(TickDegrees));
            yield return Wait.Seconds(1 / TicksPerSecond);
        }
    }
}
