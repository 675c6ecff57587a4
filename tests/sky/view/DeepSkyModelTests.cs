using System.Numerics;
using Ostrel.Sky;
using Xunit;
using static Ostrel.Sky.DSOGalaxyInfo;

namespace Ostrel.Tests;

/// <summary>Galaxies, clusters and nebulae with depth.</summary>
public sealed class DeepSkyModelTests
{
    private const double Night = 2460688.347222222;

    [Theory]
    [InlineData(GalaxyType.Sb, 0, 0.5)]
    [InlineData(GalaxyType.Sb, 90, 0.1)]
    [InlineData(GalaxyType.E2, 90, 0.25)]
    [InlineData(GalaxyType.E6, 0, 0.1125)]
    public void A_disc_is_brightest_from_above(GalaxyType type, double tilt, double brightness)
    {
        var direction = Vector3.Transform(Vector3.UnitY, Quaternion.CreateFromAxisAngle(Vector3.UnitX, (float)double.DegreesToRadians(tilt)));
        Assert.Equal(brightness, GalaxySceneObject.Brightness(type, direction, Quaternion.Identity), 1e-4);
    }

    [Fact]
    public void A_galaxy_and_the_body_of_a_nebula_are_seen()
    {
        using var sky = new RunningSky(Night, 640, 400, draw: true);
        // A body appears once it has been drawn.
        sky.Stage.SkipsPictures = false;
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance<IDSOInfoProvider>(new Models());
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = sky.Settings.ObjectCaptions.Value = false;
        var galaxy = sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.NGC == 7217);
        sky.Viewer.LookAt(galaxy.Direction);
        sky.Viewer.UniversalFieldOfView = 0.2f;
        Write("DSO/Mesh/Galaxy_Sb", Cloud());
        Write("DSOTomography/Mesh/GridFull", Sheets());
        Write("DSOTomography/Mesh/Grid", Sheets());
        sky.Stage.Step(60);
        var before = Light();

        var layer = SceneObject.FindAny<DSOScript>()!;
        var model = layer.CreateDSOSceneObject(galaxy, "Templates/DSO/Galaxy")!;
        Assert.True(sky.Stage.StepUntil(() => model.BodyOpacity >= 1, 60));
        sky.Stage.Step(2);
        sky.Save("galaxy-model");
        Assert.True(Light() > before + 0.05f, $"{Light()} after {before}");
        model.SceneObject.Destroy();

        // A visit opens the body, and its end closes it.
        var nebula = (TomographySceneObject)layer.CreateDSOSceneObject(galaxy, "Templates/DSO/Tomography")!;
        nebula.InfoState!.IsInfoMode = true;
        Assert.True(sky.Stage.StepUntil(() => nebula.InfoBodyRenderer!.SceneObject.Active, 60));
        sky.Stage.Step(130);
        sky.Save("nebula-body");
        Assert.True(Light() > before + 0.05f, $"{Light()} after {before}");
        nebula.InfoState.IsInfoMode = false;
        sky.Stage.Step(60);
        Assert.True(nebula.InfoBodyRenderer!.SceneObject.Active);
        sky.Stage.Step(70);
        Assert.False(nebula.InfoBodyRenderer.SceneObject.Active || nebula.TomographyCamera!.SceneObject.Active);

        float Light()
        {
            using var picture = sky.Stage.Picture();
            return Enumerable.Range(0, 100).Max(i => picture.Sample(new(0.47f + (0.006f * (i % 10)), 0.47f + (0.006f * (i / 10)))).G);
        }
    }

    private static void Write(string name, Mesh mesh)
    {
        var file = Path.Combine(Folders.Persistent, name + ".bundle");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, mesh.Encode());
        mesh.Dispose();
    }

    /// <summary>A flat spiral of stars.</summary>
    private static Mesh Cloud() => Quads(300, i => (new Vector3(MathF.Cos(i * 0.3f), 0.02f * (i % 3), MathF.Sin(i * 0.3f)) * (i / 600f), 0));

    private static Mesh Sheets() => Quads(16, i => (new Vector3(0, 0, (i - 8) / 16f), 1));

    private static Mesh Quads(int count, Func<int, (Vector3 Middle, float Size)> quad)
    {
        Vector2[] corners = [new(0, 0), new(0, 1), new(1, 0), new(1, 1)];
        var mesh = new Mesh();
        mesh.SetPositions([.. Enumerable.Range(0, count * 4)
            .Select(i => quad(i / 4).Middle + (new Vector3(corners[i % 4] - new Vector2(0.5f), 0) * quad(i / 4).Size))]);
        mesh.SetUv0([.. Enumerable.Range(0, count * 4).Select(i => corners[i % 4])]);
        mesh.SetTriangles([.. Enumerable.Range(0, count).SelectMany(i => new[] { 0, 1, 2, 2, 1, 3 }.Select(corner => (4 * i) + corner))]);
        mesh.ComputeBounds();
        return mesh;
    }

    private sealed class Models : IDSOInfoProvider
    {
        public DSOMainInfo? TransformInfo(int id) => new(id, DSOMainInfo.InfoType.Galaxy, new(1, 0, 0), 90);
        public DSOGalaxyInfo? GalaxyInfo(int id) => new(id, "Sb");
        public DSOGlobularInfo? GlobularInfo(int id) => null;
        public DSONebulaInfo? NebulaInfo(int id) => new(id, 1, 1, 0, new(0, 1, 0));
    }
}
