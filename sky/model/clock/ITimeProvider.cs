namespace Ostrel.Sky;

/// <summary>Reads and sets the moment of a sky, and tells when it or the local day changes.</summary>
public interface ITimeProvider
{
    /// <summary>Carries the Julian date of the new local midnight.</summary>
    event Action<double>? DayChanged;
    event Action<double>? TimeChanged;

    /// <summary>The present has gone on beyond <see cref="MinJd"/> or <see cref="MaxJd"/>, which hold no more.</summary>
    event Action? RangeOutlived;

    /// <param name="timeManager">The clock behind it.</param>
    /// <param name="currentTimeZone">Asked whenever the local day matters.</param>
    /// <param name="manualSynchronization">Its owner calls <see cref="Synchronize"/>; the clock then only ever moves with the real moment.</param>
    void Init(ITimeManager timeManager, Func<AstronomyTimeZoneInfo> currentTimeZone, bool manualSynchronization = false);

    /// <summary>One frame.</summary>
    void Synchronize();

    /// <summary>Stands still where it is.</summary>
    void Stop();
    AstronomyTimeZoneInfo TimeZone { get; }

    /// <summary>Setting it leaves the real moment.</summary>
    double Jd { get; set; }
    double NowJd { get; }
    bool Now { get; set; }

    /// <summary>The local midnight before.</summary>
    double StartOfDay { get; }
    double MinJd { get; set; }
    double MaxJd { get; set; }
    void ResetMinMaxJd();
    bool InRange(double jd);
    ITimeData TimeData { get; }
}
