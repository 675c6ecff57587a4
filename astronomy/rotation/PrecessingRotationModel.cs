namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>Turns at a constant rate about a pole whose node runs backwards at a constant rate.</summary>
public sealed class PrecessingRotationModel : RotationModel
{
    private readonly double _period;
    private readonly double _offset;
    private readonly double _epoch;
    private readonly double _inclination;
    private readonly double _ascendingNode;
    private readonly double _precessionPeriod;

    /// <summary>Takes days, a Julian date, three angles in degrees and the period of the node in days (0: the node stands).</summary>
    public PrecessingRotationModel(
        double period, double offset, double epoch, double inclination, double ascendingNode, double precPeriod)
    {
        _period = period;
        _offset = double.DegreesToRadians(offset);
        _epoch = epoch;
        _inclination = double.DegreesToRadians(inclination);
        _ascendingNode = double.DegreesToRadians(ascendingNode);
        _precessionPeriod = precPeriod;
    }

    public double Period => _period;

    public QuaternionD ComputeSpin(double t) => UniformRotationModel.SpinAfter((t - _epoch) / _period, _offset);

    public QuaternionD ComputeEquatorOrientation(double t)
    {
        double node = _precessionPeriod == 0 ? _ascendingNode : _ascendingNode - 2 * Math.PI / _precessionPeriod * (t - _epoch);
        return QuaternionD.XRotation(-_inclination) * QuaternionD.YRotation(-node);
    }
}
