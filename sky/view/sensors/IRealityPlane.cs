namespace Ostrel.Orvid;

/// <summary>The live picture of the device's camera, which may stand behind the sky.</summary>
public interface IRealityPlane
{
    bool Opened { get; }

    /// <summary>What the device's camera sees across the longer side, in degrees: the sky takes it over.</summary>
    float FieldOfView { get; }

    /// <summary>Those that draw the picture.</summary>
    IReadOnlyList<Camera> Cameras { get; }
}
