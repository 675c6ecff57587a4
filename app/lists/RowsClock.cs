using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How long the rows of a list stay true: until the day ends, until a time has come that they tell, or until the place is another one.</summary>
internal sealed class RowsClock
{
    private SkyParams _from;
    private double _until;

    /// <summary>All rows are made anew.</summary>
    public void Start(SkyParams now) => (_from, _until) = (now, now.StartOfNextDay().Jd);

    /// <summary>A row tells this moment as one that comes.</summary>
    public void Await(double jd)
    {
        if (jd > _from.Jd)
            _until = Math.Min(_until, jd);
    }

    /// <summary>What the rows tell has changed.</summary>
    public void End() => _until = double.NegativeInfinity;

    /// <summary>Also when the computer's clock was put back. Rows wait for whoever is about to click or still scrolls.</summary>
    public bool IsOver(SkyParams now, ListControl list) =>
        (now.Jd >= _until || now.Jd < _from.Jd - SkyParams.Minute || now.Location != _from.Location || !Equals(now.TimeZone, _from.TimeZone))
        && !Input.Button(0) && !list.ScrollMousePriority;
}
