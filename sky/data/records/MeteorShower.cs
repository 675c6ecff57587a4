using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>The radiant of a meteor shower.</summary>
[Table("meteor")]
public sealed class MeteorShower : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.MeteorShower;

    /// <summary>Hours.</summary>
    public double Ra { get; set; }

    /// <summary>Degrees.</summary>
    public double Dec { get; set; }
    public double Magnitude { get; set; }
    public int? ConstellationId { get; set; }

    /// <summary>Kilometres a second.</summary>
    public double Speed { get; set; }
    public int Rating { get; set; }

    /// <summary>Of the peak, degrees.</summary>
    public double SolarLongitude { get; set; }

    /// <summary>Meteors an hour at the zenith.</summary>
    public int Zhr { get; set; }

    /// <summary>Days of the year; a shower over New Year ends on a smaller one.</summary>
    public int StartDay { get; set; }
    public int FinishDay { get; set; }
    public int PeakDay { get; set; }
}
