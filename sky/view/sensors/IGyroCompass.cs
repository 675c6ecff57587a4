namespace Ostrel.Orvid;

/// <summary>How the device is held, joined from its sensors.</summary>
public interface IGyroCompass
{
    /// <summary>It has readings. Without sensors it never has.</summary>
    bool IsReady { get; }

    /// <summary>Of the device over the horizon.</summary>
    QuaternionD OutputRotation { get; }

    /// <summary>Degrees by which the user has turned the heading.</summary>
    double? UserCalibrationDelta { get; }

    /// <summary>0 and 1 are bad, 3 is best, -1 unknown.</summary>
    int Accuracy { get; }

    /// <summary>How fast the device turns now.</summary>
    float RotationRate { get; }
    void CheckCompass();

    /// <summary>The user turns the heading by hand, in degrees, until the fingers leave.</summary>
    bool IsCalibrating { get; }
    void CalibrationOnMove(double degrees);
    void CalibrationOnEnd();
}
