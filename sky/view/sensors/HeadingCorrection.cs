using System.Numerics;

namespace Ostrel.Orvid.Sensors;

/// <summary>The angle by which the gyroscope's heading has to turn to match the compass: at once at first, then slowly.</summary>
public sealed class HeadingCorrection
{
    private const double CorrFilter = 0.2;
    private const double StartingAwake = 5;
    private const double ExtendedStartingAwake = 30;
    private const double LongestStep = 0.02;

    private bool _hasGoodHeading;
    private double? _headingCorr;
    private double? _targetCorr;
    private double _startingAwake;

    /// <summary>Degrees.</summary>
    public double Output => _headingCorr ?? 0;
    public bool Ready => _headingCorr != null;
    public bool ReadyAndNotInAwake => Ready && _startingAwake > StartingAwake;

    /// <summary>The compass has served and may rest.</summary>
    public bool ReadyToReleaseCompass => Ready && _startingAwake > ExtendedStartingAwake;

    /// <summary>Into [-180, 180).</summary>
    public static double To180(double degrees) => (((degrees + 180) % 360) + 360) % 360 - 180;

    /// <summary>Degrees. Unlike yaw it doesn't jump when the device passes the zenith.</summary>
    public static double HeadingOf(QuaternionD rotation)
    {
        var angles = rotation.EulerAnglesD;
        return angles.Y - angles.Z;
    }

    /// <param name="rawHeading">That of the compass, from true north, in degrees; and its quality, above 0 for a good one.</param>
    /// <param name="gyro">The attitude without a heading of its own.</param>
    public void UpdateTargetCorr(Vector2 rawHeading, QuaternionD gyro)
    {
        var wasGood = _hasGoodHeading;
        _hasGoodHeading |= rawHeading.Y > 0;
        if (rawHeading.Y > 0 || !wasGood)
            _targetCorr = To180(rawHeading.X - HeadingOf(gyro));
    }

    /// <summary>One frame.</summary>
    public void UpdateHeadingCorr()
    {
        if (_targetCorr is not { } target)
            return;
        var step = Math.Min(LongestStep, Clock.Delta);
        _startingAwake += step;
        var (slow, settled) = (Math.Min(1, step * CorrFilter), Math.Min(1, _startingAwake / StartingAwake));
        _headingCorr = _headingCorr is { } now ? now + ((1 - settled + (slow * settled)) * To180(target - now)) : target;
    }

    public void Reset() => (_hasGoodHeading, _headingCorr, _targetCorr, _startingAwake) = (false, null, null, 0);
}
