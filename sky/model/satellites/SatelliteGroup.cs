namespace Ostrel.Sky;

/// <summary>Several satellites under one name, standing where the first of them flies.</summary>
public sealed class SatelliteGroup : SolarObject, ISatelliteValidInterval
{
    public SatelliteGroup(int id, string? name, List<int> satelliteIds, Satellite leadingSatellite)
        : base(id, SkyObjectType.SatelliteGroup, name, leadingSatellite.Orbits[0], 10, false) => (SatelliteIds, Leader) = (satelliteIds, leadingSatellite);

    public List<int> SatelliteIds { get; }

    /// <summary>The first of them.</summary>
    public Satellite Leader { get; }

    // Asked for each time: the leader may get new elements.
    public override SolarOrbit[] Orbits => Leader.Orbits;
    public override SolarOrbit? OrbitByJd(double jd) => Leader.OrbitByJd(jd);

    public static int? LeadingSatelliteId(Data.SatelliteGroup? satGroupData) => satGroupData?.SatelliteIds is [var first, ..] ? first : null;

    public override Vector3D GetPosition(double jd, Vector3D zeroPoint) => Leader.GetPosition(jd, zeroPoint);
    public override Vector3D GetPosition(double jd, INavigator? navigator) => Leader.GetPosition(jd, navigator);
    public override double GetRiseSetCorrection(double jd, INavigator navigator) => Leader.GetRiseSetCorrection(jd, navigator);
    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator) => Leader.GetMagnitude(sun, jd, navigator);
    public override void UpdateRealPosition(double jd, INavigator navigator) => RealPosition = GetPosition(jd, Vector3D.Zero);
    public override void UpdatePosition(double jd, INavigator navigator) => Position = RealPosition - navigator.Center(jd);
    public override double CalculationTime(double jd) => Leader.CalculationTime(jd);
    protected override Vector3D HeliocentricEclipticParentPosition(SolarOrbit orbit, double jd) =>
        base.HeliocentricEclipticParentPosition(orbit, AstroDate.JDtoTDB(jd));
    public override double MinInterval(double nowJd) => Leader.MinInterval(nowJd);
    public override double MaxInterval(double nowJd) => Leader.MaxInterval(nowJd);
    public (double Min, double Max)? ValidInterval(double nowJd) => Leader.ValidInterval(nowJd);
    public override bool IsValidTimeInterval(double nowJd, double jd) => Leader.IsValidTimeInterval(nowJd, jd);
    public override Known PlaceKnown(double jd) => Leader.PlaceKnown(jd);
}
