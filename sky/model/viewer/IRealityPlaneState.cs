namespace Ostrel.NoctovaPro.Settings;

/// <summary>Whether the picture of a camera stands behind the sky.</summary>
public interface IRealityPlaneState
{
    bool Opened { get; }

    /// <summary>Carries whether it stands there now.</summary>
    event Action<bool>? RealityChanged;
}
