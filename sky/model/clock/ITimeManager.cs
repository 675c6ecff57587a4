namespace Ostrel.Sky;

/// <summary>A clock that follows the real moment, stands, or runs at a speed, between two bounds. Julian dates.</summary>
public interface ITimeManager : ITimeData
{
    new bool NowMode { get; set; }
    new double Jd { get; set; }

    /// <summary>Days a second; negative runs back. Setting it leaves the real moment.</summary>
    double JdSpeed { get; set; }
    double MinJd { get; set; }
    double MaxJd { get; set; }

    /// <summary>The widest bounds of the program.</summary>
    double FromJd { get; }
    double ToJd { get; }
    double MaxSpeed { get; set; }
    double NowSpeed { get; }

    /// <summary>One frame; returns the new date.</summary>
    double Update(float deltaTime);
}
