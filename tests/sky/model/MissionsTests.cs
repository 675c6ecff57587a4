using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class MissionsTests : IDisposable
{
    private const int Mars = 4;

    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();

    public MissionsTests() => _objects.Initialize();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Craft_circle_their_planet_stand_on_it_or_pass_it()
    {
        var mars = _objects.SkyObject<SolarObject>(SkyObjectType.Planet, Mars)!;
        var missions = SolarConstructor.CreateMissions(mars, new Catalogue());
        Assert.Equal(["Orbiter", "Lander", "Visitor"], missions.Select(craft => craft.Name));
        Assert.Equal([SkyObjectType.Mission], missions.Select(craft => craft.Type).Distinct());
        var (orbiter, lander, visitor) = (missions[0], missions[1], missions[2]);

        const double Jd = AstroConstants.J2000 + 8766;
        Assert.Equal(10_000, orbiter.LocalPosition(Jd).Length * 6371, 1);
        Assert.Equal(1.02, lander.LocalPosition(Jd).Length / mars.Radius, 1e-6);
        Assert.Equal(3, visitor.LocalPosition(Jd).Length / mars.Radius, 1e-6);

        // The lander turns with the ground: half a turn later it stands on the other side.
        Assert.Equal(180, SkyUtils.Angle(lander.LocalPosition(Jd), lander.LocalPosition(Jd + (mars.SpinPeriod(Jd) / 2))), 1);
        Assert.True(mars.HasLandingMission(lander, Jd));
        Assert.False(mars.HasLandingMission(orbiter, Jd) || mars.HasLandingMission(visitor, Jd));
        Assert.NotNull(orbiter.TrajectoryObject);
        Assert.Null(lander.TrajectoryObject);
        Assert.Empty(SolarConstructor.CreateMissions(mars, null));
    }

    [Fact]
    public void A_satellite_knows_where_its_start_is_shown()
    {
        var station = _objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!;
        Assert.Equal(AstroDate.CalculateJd(1998, 11, 20, 6, 40, 0, 0, AstronomyTimeZoneInfo.Utc), station.LaunchJD, 1e-5);
        var site = new Navigator(new Observer(_objects.Earth!, new Location(45.965, 63.305, 0)));
        Assert.Equal(0, SkyUtils.Angle(station.LaunchPos, site.Up(station.LaunchJD)), 0.01);
        Assert.Equal(180, SkyUtils.Angle(station.LaunchAxis, site.LookRotation(station.LaunchJD) * Vector3D.Forward), 0.01);
    }

    private sealed class Catalogue : IMissionsProvider
    {
        public IEnumerable<OrbitMissionObject> OrbitMissions((SkyObjectType Type, int Id) key) =>
        [
            new() { Id = 1, Parent = key.Id, Name = "Orbiter", SemiMajorAxis = 10_000 / AstroConstants.KmPerAu,
                Period = 0.001, Inclination = 40, Epoch = AstroConstants.J2000 },
            new() { Id = 4, Parent = key.Id, Name = "Lost", SemiMajorAxis = double.NaN, Period = 0.001 },
        ];

        public IEnumerable<LandingMissionObject> LandingMissions((SkyObjectType Type, int Id) key) =>
            [new() { Id = 2, Parent = key.Id, Name = "Lander", Latitude = 0, Longitude = 137 }];
        public IEnumerable<PassingMissionObject> PassingMissions((SkyObjectType Type, int Id) key) =>
            [new() { Id = 3, Parent = key.Id, Name = "Visitor", Latitude = 10, Longitude = 20, Orbit = 3 }];
        public IEnumerable<string> MissionsTag((SkyObjectType Type, int Id) key) => ["2", "3", "1"];
        public MissionObject? Mission(int id) => null;
    }
}
