namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>Turns at a constant rate about a fixed pole, given by the inclination and node of the equator.</summary>
public class UniformRotationModel : RotationModel
{
    private readonly double period;
    private readonly double offset;
    private readonly double epoch;
    private readonly QuaternionD equator;

    /// <summary>Takes days, a Julian date and three angles in degrees.</summary>
    public UniformRotationModel(double period, double offset, double epoch, double inclination, double ascendingNode)
    {
        this.period = period;
        this.offset = double.DegreesToRadians(offset);
        this.epoch = epoch;
        equator = QuaternionD.XRotation(-double.DegreesToRadians(inclination))
            * QuaternionD.YRotation(-double.DegreesToRadians(ascendingNode));
    }

    public double Period => period;

    public virtual QuaternionD ComputeSpin(double t) => SpinAfter((t - epoch) / period, offset);

    public QuaternionD ComputeEquatorOrientation(double t) => equator;

    /// <summary>The spin after a number of turns; the prime meridian starts half a turn from the node.</summary>
    internal static QuaternionD SpinAfter(double turns, double offset) =>
        QuaternionD.YRotation(-2 * Math.PI * (turns - Math.Floor(turns) + 0.5) - offset);
}
