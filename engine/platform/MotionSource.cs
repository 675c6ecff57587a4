using System.Numerics;

namespace Ostrel;

/// <summary>Something that feels how it is held. Axes are those of the device: x right, y up along the screen, z towards the user.</summary>
internal abstract class MotionSource : IDisposable
{
    public abstract bool HasTurnRate { get; }
    public abstract bool HasField { get; }

    /// <summary>False once it was pulled out, or doesn't answer any more.</summary>
    public abstract bool IsAlive { get; }

    /// <summary>What it feels at rest, upwards, in m/s².</summary>
    public abstract Vector3 Gravity { get; }

    /// <summary>Radians a second about each axis.</summary>
    public abstract Vector3 TurnRate { get; }

    /// <summary>The Earth's magnetic field, in gauss.</summary>
    public abstract Vector3 Field { get; }

    /// <summary>Grows with each reading; 0 before the first.</summary>
    public abstract double Time { get; }

    public abstract void Dispose();
}
