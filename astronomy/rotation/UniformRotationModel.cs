namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>Turns at a constant rate about a fixed pole, given by the inclination and node of the equator.</summary>
public class UniformRotationModel : RotationModel
{
    private readonly double _period;
    private readonly double _offset;
    private readonly double _epoch;
    private readonly QuaternionD _equator;

    /// <summary>Takes days, a Julian date and three angles in degrees.</summary>
    public UniformRotationModel(double period, double offset, double epoch, double inclination, double ascendingNode)
    {
        _period = period;
        _offset = double.DegreesToRadians(offset);
        _epoch = epoch;
        _equator = QuaternionD.XRotation(-double.DegreesToRadians(inclination))
            * QuaternionD.YRotation(-double.DegreesToRadians(ascendingNode));
    }

    public double Period => _period;

    public virtual QuaternionD ComputeSpin(double t) => SpinAfter((t - _epoch) / _period, _offset);

    public QuaternionD ComputeEquatorOrientation(double t) => _equator;

    /// <summary>The spin after a number of turns; the prime meridian starts half a turn from the node.</summary>
    internal static QuaternionD SpinAfter(double turns, double offset) =>
        QuaternionD.YRotation(-2 * Math.PI * (turns - Math.Floor(turns) + 0.5) - offset);
}
