namespace Ostrel.Sky;

/// <summary>The radiant of a meteor shower. Days count from 0 at the start of the year.</summary>
public class Meteor : StaticObject
{
    public override SkyObjectType type => SkyObjectType.MeteorShower;

    /// <summary>A radiant doesn't shine.</summary>
    public override float magnitude
    {
        get => float.PositiveInfinity;
        set { }
    }

    public override double targetFov => 45;

    /// <summary>Kilometres a second.</summary>
    public float speed { get; set; }
    public int rating { get; set; }
    public int startDay { get; set; }

    /// <summary>Smaller than the first when the shower lasts over New Year.</summary>
    public int finishDay { get; set; }
    public int peakDay { get; set; }

    /// <summary>Meteors an hour at the peak, with the radiant overhead.</summary>
    public int zhr { get; set; }

    /// <summary>Of the peak.</summary>
    public float solarLongitude { get; set; }
    public int? ConstellationId { get; set; }
    public bool visible { get; set; }
}
