namespace Ostrel.Sky;

/// <summary>The sky's clock, to read.</summary>
public interface ITimeData
{
    /// <summary>The real moment.</summary>
    double NowJd { get; }
    double Jd { get; }

    /// <summary>Days by which the clock's own speed moves it in this frame.</summary>
    double JdStep { get; }
    bool NowMode { get; }
}
