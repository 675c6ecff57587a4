namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>How a body turns: its spin about its own pole, and where that pole points.</summary>
/// <remarks>
/// Times are Julian dates in TDB. Rotations are right-handed with y up: x towards the equinox of the frame, y towards its
/// north pole; the body's own north pole is its +y axis. Periods are in days and positive, also for bodies that turn
/// backwards. A model may keep what it computed last, so it belongs to one thread at a time.
/// </remarks>
public interface RotationModel
{
    /// <summary>The turn of the body about its pole.</summary>
    QuaternionD ComputeSpin(double t);

    /// <summary>The direction of the pole and the node of the equator, in the frame that the body model names.</summary>
    QuaternionD ComputeEquatorOrientation(double t);

    /// <summary>The time of one turn in days.</summary>
    double Period { get; }
}
