namespace Ostrel.Orvid.Sensors;

/// <summary>Keeps the trembling of a hand out of the view: what is shown follows only as far as the device strays from its average.</summary>
public sealed class RotationStabilization
{
    // Half the narrower side of the view, as tangents: from here on up to there the gains grow.
    private const double NarrowTangent = 0.00872686779075879;
    private const double WideTangent = NarrowTangent + 0.25922232464036393;

    private const double NarrowGain = 0.05;
    private const double WideGain = 0.2;

    // So far the device must stray before it is followed fully. Radians.
    private const double NarrowReach = 3 * Math.PI / 180;
    private const double WideReach = Math.PI / 180;

    // Gains are those of one step.
    private const double StepsPerSecond = 60;

    private QuaternionD? _avgRotation;

    /// <summary>What was last shown.</summary>
    public QuaternionD Rotation { get; private set; } = QuaternionD.Identity;

    public void Reset() => _avgRotation = null;

    /// <param name="rotation">As the sensors have it.</param>
    /// <param name="realityOn">The sky has to stay on the camera's picture: nothing is smoothed.</param>
    /// <param name="cameraFOV">Of the view, vertical, in degrees.</param>
    public QuaternionD Update(QuaternionD rotation, bool realityOn, float cameraFOV)
    {
        var half = Math.Tan(double.DegreesToRadians(cameraFOV) / 2) * Math.Min(1, (double)SkyScreen.Width / SkyScreen.Height);
        var wide = Math.Clamp((half - NarrowTangent) / (WideTangent - NarrowTangent), 0, 1);
        var gain = double.Lerp(NarrowGain, WideGain, wide);
        var average = _avgRotation is { } before ? QuaternionD.Slerp(before, rotation, Share(gain)) : rotation;
        _avgRotation = average;
        if (realityOn)
            return Rotation = rotation;
        var strayed = QuaternionD.Angle(Rotation, average);
        var reached = Math.Clamp(strayed * ((wide / WideReach) + ((1 - wide) / NarrowReach)), 0, 1);
        return Rotation = QuaternionD.Slerp(Rotation, rotation, Share(gain * (0.5 - (0.5 * Math.Cos(Math.PI * reached)))));
    }

    // On a faster display a frame is less than a step.
    private static double Share(double gain) => 1 - Math.Pow(1 - gain, Clock.Delta * StepsPerSecond);
}
