namespace Ostrel.Sky;

/// <summary>A body of the solar system, placed by its orbits.</summary>
/// <remarks>Lengths in Earth radii. It belongs to one thread: every question fills caches. Work in the background builds bodies of its own.</remarks>
public partial class SolarObject : SkyObject
{
    private readonly SkyObjectType _type;
    private SolarOrbit[] _orbits;
    private SolarOrbit? _currentOrbit;
    private ITrajectoryObject? _trajectoryObject;

    /// <param name="id">The catalogue's number.</param>
    /// <param name="type">Its kind.</param>
    /// <param name="name">The catalogue's name.</param>
    /// <param name="orbit">Where it goes.</param>
    /// <param name="radius">Kilometres.</param>
    /// <param name="isMoon">It circles a planet.</param>
    public SolarObject(int id, SkyObjectType type, string? name, SolarOrbit orbit, double radius, bool isMoon)
    {
        base.Id = id;
        _type = type;
        Name = name;
        _orbits = [orbit];
        IsMoon = isMoon;
        Radius = radius * AstroConstants.KAU;
    }

    /// <summary>What it is drawn with: nothing, a sphere, or a mesh of its own.</summary>
    public enum ModelType { None = -1, Default, Custom }

    public override SkyObjectType Type => _type;
    public virtual string? TypeIdentifier => null;
    public bool IsSelectable { get; set; } = true;
    public bool HasMissions { get; set; }
    public ModelType ObjectModelType { get; set; }
    public double Albedo { get; set; }
    public bool IsMoon { get; set; }

    /// <summary>In Earth radii, of its equator: so wide is its disc.</summary>
    public double Radius { get; set; }

    /// <summary>Polar by equatorial radius of what is visibly flattened, and 1 of everything else.</summary>
    public virtual double Flatness => 1;

    /// <summary>Of a ball as large.</summary>
    public double MeanRadius => Radius * Math.Cbrt(Flatness);

    /// <summary>0 to 1: how far it has grown to the size at which small bodies are shown.</summary>
    public float FakeSizeProgress
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    }

    public virtual SolarOrbit[] Orbits
    {
        get => _orbits;
        set => (_orbits, _currentOrbit) = (value, null);
    }

    public override ITrajectoryObject? TrajectoryObject
    {
        get => _trajectoryObject ??= CreateUsualTrajectoryObject();
        set => _trajectoryObject = value;
    }

    public override ITrajectoryObject? CreateUsualTrajectoryObject() => new SolarTrajectoryObject(this);

    /// <summary>The orbit that holds then; outside all of them the last one found.</summary>
    public virtual SolarOrbit? OrbitByJd(double jd)
    {
        if (_currentOrbit?.IsInside(jd) == true)
            return _currentOrbit;
        foreach (var orbit in _orbits)
            if (orbit.IsInside(jd))
                return _currentOrbit = orbit;
        return _currentOrbit;
    }

    public SolarObject? Parent(double jd) => OrbitByJd(jd)?.Parent;
    public IEnumerable<SolarObject?> AllParents => _orbits.Select(static orbit => orbit.Parent);
    public string? ParentName(double jd) => Parent(jd)?.Name;

    /// <summary>Days of one revolution.</summary>
    public double Period(double jd) => OrbitByJd(jd)?.Orbit.OrbitPeriod(jd) ?? 0;
    public double OrbitSize(double jd) => OrbitByJd(jd)?.Orbit.OrbitSize(jd) ?? 0;

    /// <summary>Days of one turn about itself.</summary>
    public double SpinPeriod(double jd) => OrbitByJd(jd) is { } orbit ? orbit.BodyMath.HasRotation() ? orbit.BodyMath.RotationPeriod : Period(jd) : 0;

    /// <summary>For a moon its planet's year.</summary>
    public double GlobalPeriod(double jd)
    {
        var body = this;
        while (body.Parent(jd) is { } parent && parent.Parent(jd) != null)
            body = parent;
        return body.Period(jd);
    }

    /// <summary>Small bodies keep a size that can be looked at.</summary>
    public double SurfaceRadiusAtMaximalZoom => Type switch
    {
        SkyObjectType.Asteroid or SkyObjectType.Dwarf => Math.Max(Radius, 1),
        SkyObjectType.Comet => Math.Max(Radius, 50 * AstroConstants.KAU),
        _ => Radius > 0 ? Radius : 1,
    };

    /// <summary>Between which distances it is drawn: those of the view, and how much deeper that reaches.</summary>
    public void GetLocalNearFar(IViewer viewer, out double near, out double farmnear) => (near, farmnear) = (viewer.Near, viewer.FarMNear);

    /// <summary>The dates between which its place is worth showing.</summary>
    public virtual double MinInterval(double nowJd) => double.NegativeInfinity;
    public virtual double MaxInterval(double nowJd) => double.PositiveInfinity;
    public virtual bool IsValidTimeInterval(double nowJd, double jd) => true;

    public override double TargetFov(Vector3D from, double jd, INavigator navigator)
    {
        // A moon is framed at the size of its planet.
        var radius = IsMoon && Parent(jd) is { } parent ? parent.Radius : SurfaceRadiusAtMaximalZoom;
        var gap = 1.5 * Math.Max(SkyScreen.Width, SkyScreen.Height) / Math.Min(SkyScreen.Width, SkyScreen.Height);
        return double.RadiansToDegrees(2 * Math.Atan2(radius * gap, (GetPosition(jd, navigator) - from).Length));
    }
}
