namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>Turns at a constant rate about a pole whose node runs backwards at a constant rate.</summary>
public sealed class PrecessingRotationModel : RotationModel
{
    private readonly double period;
    private readonly double offset;
    private readonly double epoch;
    private readonly double inclination;
    private readonly double ascendingNode;
    private readonly double precessionPeriod;

    /// <summary>Takes days, a Julian date, three angles in degrees and the period of the node in days (0: the node stands).</summary>
    public PrecessingRotationModel(
        double period, double offset, double epoch, double inclination, double ascendingNode, double precPeriod)
    {
        this.period = period;
        this.offset = double.DegreesToRadians(offset);
        this.epoch = epoch;
        this.inclination = double.DegreesToRadians(inclination);
        this.ascendingNode = double.DegreesToRadians(ascendingNode);
        precessionPeriod = precPeriod;
    }

    public double Period => period;

    public QuaternionD ComputeSpin(double t) => UniformRotationModel.SpinAfter((t - epoch) / period, offset);

    public QuaternionD ComputeEquatorOrientation(double t)
    {
        double node = precessionPeriod == 0 ? ascendingNode : ascendingNode - 2 * Math.PI / precessionPeriod * (t - epoch);
        return QuaternionD.XRotation(-inclination) * QuaternionD.YRotation(-node);
    }
}
