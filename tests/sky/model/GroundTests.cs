using System.Numerics;
using Ostrel.Astronomy;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Coordinates, identity, and the picture of far bodies.</summary>
public sealed class GroundTests : IDisposable
{
    private readonly Stage _stage = new(1200, 800, draw: false);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0, 90, 0, 0.9175, -0.3978)]
    [InlineData(18, -23.44, 0, 0, 1)]
    [InlineData(6.7525, -16.716, 0.1875, -0.6375, -0.7473)]
    public void Right_ascension_and_declination_are_a_direction_of_the_ecliptic(double ra, double dec, double x, double y, double z)
    {
        var direction = SkyUtils.RaDecToWorld(ra, dec);
        Assert.True((direction - new Vector3D(x, y, z)).Length < 2e-4, direction.ToString());
        Assert.Equal((float)dec, SkyUtils.WorldToRaDec(direction).Y, 0.001f);
        if (dec < 90)
            Assert.Equal((float)ra, SkyUtils.WorldToRaDec(direction).X, 0.001f);
    }

    [Fact]
    public void The_point_of_spring_reads_24_hours() => Assert.Equal(24, SkyUtils.WorldToRaDec(SkyUtils.RaDecToWorld(0, 0)).X, 0.0001f);

    [Fact]
    public void Objects_are_the_same_by_kind_and_number()
    {
        Assert.True(SkyObject.AreObjectsEqual(null, null));
        Assert.False(SkyObject.AreObjectsEqual(null, new Star { Id = 5 }));
        Assert.True(SkyObject.AreObjectsEqual(new Star { Id = 5 }, new Star { Id = 5 }));
        Assert.False(SkyObject.AreObjectsEqual(new Star { Id = 5 }, new Constellation { Id = 5 }));
    }

    [Fact]
    public void A_renewed_object_is_still_the_one_that_is_looked_at()
    {
        SkyCoreBase.GetSelectedObject = () => new Star { Id = 5 };
        Assert.True(SkyCoreBase.IsBusy(new Star { Id = 5 }, null));
        var state = new InfoState { IsInfoMode = true, SkyObject = new Star { Id = 7 }, FlyProgress = 0.25f };
        Assert.True(SkyCoreBase.IsBusy(new Star { Id = 7 }, state));
        Assert.False(SkyCoreBase.IsBusy(new Star { Id = 8 }, state));
        Assert.Equal(0.25f, state.AnimationAlpha(new Star { Id = 7 }, 0));
    }

    [Fact]
    public void Each_kind_of_object_has_its_own_fade()
    {
        (InfoState.SurfaceFade, InfoState.StarFade) = (0.5f, 0.25f);
        var state = new InfoState { IsInfoMode = true, SkyObject = new Constellation { Id = 1 } };
        var sun = SolarConstructor.CreateBaseSun(PrimaryPlanets.CreateSun());
        Assert.Equal((0.5f, 0.25f, 0.5f),
            (state.AnimationAlpha(sun, 0), state.AnimationAlpha(new Star { Id = 7 }, 0), state.AnimationAlpha(sun, 0)));
        Assert.Equal(1, state.Fade);
    }

    [Theory]
    [InlineData(10, 1)]
    [InlineData(10, 40)]
    public void A_far_body_lands_on_its_pixel(double distance, float size)
    {
        var viewer = new StandingViewer { Rotation = QuaternionD.LookRotation(new Vector3D(1, 0, 0), Vector3D.Up), Tan = 1 };
        SkyCoreBase.GetViewer = () => viewer;
        // Half of the precision of a float would be gone at this distance from the origin.
        var camera = new Vector3D(1 << 20, 0, 0);
        var place = Matrix4.Place(new Vector3((float)(camera.X + distance), 0, 0), Quaternion.Identity, new Vector3(size));

        var matrix = SkyCoreBase.UpdateMatrix(camera, place, 1, 1e9);

        var largest = 0f;
        for (var i = 0; i < 16; i++)
            largest = Math.Max(largest, Math.Abs(matrix[i / 4, i % 4]));
        Assert.Equal(1, largest, 1e-6f);
        // The view looks along x: a point above the middle is above, by height over distance.
        var w = matrix[3, 3];
        Assert.True(w > 0);
        Assert.Equal(0, matrix[1, 3] / w, 1e-6f);
        Assert.Equal(size / distance, matrix[1, 1] / w, 1e-6);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.5f, 0.40f / 2.45f)]
    [InlineData(2, 0.09f / 2.45f)]
    public void Light_over_a_city_takes_the_faint_lights(float pollution, float left) => Assert.Equal(left, SkyUtils.BortleInScale(pollution), 1e-5f);

    private sealed class StandingViewer : IViewer
    {
        public Vector3D Position { get; init; }
        public Vector3D ZeroPoint => default;
        public QuaternionD Rotation { get; init; }
        public Vector3D Forward => Rotation * new Vector3D(0, 0, 1);
        public Vector3D Up => Rotation * Vector3D.Up;
        public float UniversalFieldOfView => 90;
        public float FieldOfView => 90;
        public float Scale => 0;
        public float MaxFOV => 90;
        public double UniversalTan => 1;
        public double Tan { get; init; }
        public double UniversalCos => 0.7;
        public double Near => 1;
        public double Far => 1e9;
        public double FarMNear => 1e9;
        public float Height => 800;
        public float UniversalHeight => 1200;
        public SkyObject? TrackedObject => null;
        public Vector3D WorldToScreenCenteredPoint(Vector3D world) => default;
        public bool IsNeeded(SkyObject obj) => false;
        public bool IsVisible(SkyObject obj, double jd) => false;
        public float PixelSize(SkyObject obj, double jd) => 0;
        public double SurfaceRadius(SkyObject obj, double jd) => 0;
        public double TargetFov(SkyObject obj) => 1;
        public int LODNumber(SolarObject solarObject, double jd) => 0;
        public float LODCoef(SolarObject solarObject, double jd, int minLOD, int maxLOD) => 0;
        public bool UseFakeDistance(SolarObject solarObject) => false;
        public float TrajectoryAlpha(ITrajectoryObject trajectoryObject) => 1;
        public Vector3 AstroToScene(Vector3D astroPos, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => default;
        public Vector3 AstroToScene(Vector3D astroPos, double jd, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => default;
        public Quaternion AstroToScene(QuaternionD astroRot, bool fixedCameraMode = true) => default;
        public Quaternion AstroToScene(QuaternionD astroRot, double jd, bool fixedCameraMode = true) => default;
        public Vector3D SceneToAstro(Vector3 scenePos, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => default;
        public QuaternionD SceneToAstro(Quaternion sceneRot, bool fixedCameraMode = true) => default;
    }
}
