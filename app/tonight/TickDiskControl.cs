using System.Collections;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A disc that goes on tick by tick while something is worked out. What is done at once doesn't flash it up.</summary>
public sealed class TickDiskControl : Control
{
    private const float TickDegrees = -30;
    private const float QuietSeconds = 0.3f;

    private Routine? _ticking;

    public Sprite? diskIcon { get; set; }
    public float ticksPerSecond { get; set; } = 1;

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
        alpha = 0;
        yield return Wait.Seconds(QuietSeconds);
        alpha = 1;
        while (true)
        {
            if (diskIcon != null)
                diskIcon.SceneObject.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(TickDegrees));
            yield return Wait.Seconds(1 / ticksPerSecond);
        }
    }
}
