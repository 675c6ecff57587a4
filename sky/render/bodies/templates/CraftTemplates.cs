/*
 * Registers templates and models under resource paths. The body templates list surface names, and
 * "Mission", "FakeLand" and "UFO" pair with the paths ending in MissionSurface, FakeLandSurface
 * and UFOSurface, so a rename has to touch both sides. The models are put together from the tubes
 * and boxes of CraftMesh, with one colour to a mesh and a Build call for each mesh on the same
 * root. Legs, wheels and the ground from GroundPiece take their height from one constant, which is
 * what makes them meet.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>
/// Spacecraft at other bodies, the ground that they stand on, and a saucer. Models are two units wide, y is up, and landed ones stand at -0.6.
/// </summary>
internal static class CraftTemplates
{
    /// <summary>
    /// The pads, the wheels and the ground follow this value, but the hulls have fixed heights.
    /// Changing it stretches the lander's legs and shifts the rover's wheels away from its arms,
    /// while the bodies stay where they are.
    /// </summary>
    private const float Foot = -0.6f;

    private static readonly Color _hull = new(0.9f, 0.9f, 0.92f), _dark = new(0.3f, 0.31f, 0.34f),
        _foil = new(0.88f, 0.64f, 0.27f), _cells = new(0.3f, 0.38f, 0.75f);

    [Resource("Templates/Solar/Mission")]
    private static void Mission(SceneObject root) => root.Add<SolarBody>(body => body.SurfaceNames = ["Mission"]);

    /// <summary>
    /// The reach is 14 × 1.5 = 21, which takes in the corners of the square ground: they lie 14 ×
    /// √2 ≈ 19.8 from the craft.
    /// </summary>
    [Resource("Templates/Solar/LandingMission")]
    private static void LandingMission(SceneObject root) =>
        root.Add<SolarBody>(body => (body.SurfaceNames, body.Reach) = (["Mission", "FakeLand"], GroundPiece.Half * 1.5f));

    [Resource("Templates/Solar/UFO")]
    private static void UFO(SceneObject root) => root.Add<SolarBody>(body => body.SurfaceNames = ["UFO"]);

    [Resource("Templates/Solar/Surface/MissionsSurface")]
    private static void Missions(SceneObject root) => root.Add<MissionsSurface>();

    [Resource("Templates/Solar/Surface/MissionSurface")]
    private static void MissionModel(SceneObject root) => Model<MissionSurface>(root, "Missions");

    [Resource("Templates/Solar/Surface/FakeLandSurface")]
    private static void FakeLand(SceneObject root) => Model<FakeLandSurface>(root, "Missions");

    [Resource("Templates/Solar/Surface/UFOSurface")]
    private static void UFOModel(SceneObject root) => Model<UFOSurface>(root, "");

    /// <summary>Four legs under a body of foil, and the cabin with its dish.</summary>
    [Resource("PlanetsUpgrade/Missions/Moon/Lander"), Resource("PlanetsUpgrade/Missions/Mars/Lander"), Resource("PlanetsUpgrade/Missions/Venus/Lander")]
    private static void Lander(SceneObject root)
    {
        // Tube adds to the mesh that it is called on, so the loop can drop what it returns. The
        // signs mirror one leg into four corners. The outer edge of a pad is at most 0.66 × √2 +
        // 0.12 ≈ 1.05 from the middle, inside the 1.5 that GroundPiece keeps level.
        var legs = new CraftMesh();
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            legs.Tube(new(x * 0.35f, -0.1f, z * 0.35f), new(x * 0.66f, Foot + 0.03f, z * 0.66f), 0.03f)
                .Tube(new(x * 0.35f, -0.35f, z * 0.35f), new(x * 0.6f, Foot + 0.14f, z * 0.6f), 0.018f)
                .Tube(new(x * 0.66f, Foot, z * 0.66f), new(x * 0.66f, Foot + 0.04f, z * 0.66f), 0.12f);
        legs.Build(root, _foil);
        // The corners of the box reach 0.42 × √2 ≈ 0.59 and so stand out of the round body of 0.5.
        // The box ends 0.02 short of the tube above and below, so that their flat faces don't
        // coincide.
        new CraftMesh().Tube(new(0, -0.38f, 0), new(0, 0, 0), 0.5f).Box(new(0, -0.19f, 0), new(0.84f, 0.34f, 0.84f)).Build(root, _foil);
        new CraftMesh().Tube(new(0, 0, 0), new(0, 0.4f, 0), 0.3f).Box(new(0, 0.18f, 0.22f), new(0.34f, 0.3f, 0.3f))
            .Tube(new(0.2f, 0.3f, -0.15f), new(0.36f, 0.56f, -0.2f), 0.015f).Tube(new(0.36f, 0.55f, -0.2f), new(0.38f, 0.58f, -0.2f), 0.12f).Build(root, _hull);
        // The front of the cabin's box is at 0.22 + 0.15 = 0.37. The two dark panes reach 0.377,
        // just proud of it; flush with it they would flicker.
        new CraftMesh().Tube(new(0, -0.5f, 0), new(0, -0.38f, 0), 0.16f).Box(new(0.08f, 0.24f, 0.372f), new(0.08f, 0.1f, 0.01f))
            .Box(new(-0.08f, 0.24f, 0.372f), new(0.08f, 0.1f, 0.01f)).Build(root, _dark);
    }

    /// <summary>Six wheels, a deck with cells, and a head on a mast.</summary>
    [Resource("PlanetsUpgrade/Missions/Moon/Rover"), Resource("PlanetsUpgrade/Missions/Mars/Rover")]
    private static void Rover(SceneObject root)
    {
        // The axles are one wheel radius, 0.17, above the foot level, so the wheels just touch the
        // ground.
        var wheels = new CraftMesh();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<float>)[-0.62f, 0, 0.62f])
                wheels.Tube(new(side * 0.5f, Foot + 0.17f, z), new(side * 0.68f, Foot + 0.17f, z), 0.17f);
        wheels.Build(root, _dark);
        var frame = new CraftMesh().Box(new(0, -0.16f, 0), new(0.7f, 0.24f, 1.1f)).Tube(new(0.2f, 0, 0.42f), new(0.2f, 0.5f, 0.42f), 0.03f)
            .Box(new(0.2f, 0.55f, 0.44f), new(0.26f, 0.12f, 0.12f));
        // The arms run at 0.45, between the side of the body at 0.35 and the inner faces of the
        // wheels at 0.5.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            frame.Tube(new(side * 0.45f, -0.3f, -0.62f), new(side * 0.45f, -0.2f, 0), 0.025f)
                .Tube(new(side * 0.45f, -0.2f, 0), new(side * 0.45f, -0.3f, 0.62f), 0.025f);
        frame.Build(root, _hull);
        // The underside of the deck is at -0.03 and the body's top at -0.04, so the two faces stay
        // apart.
        new CraftMesh().Box(new(0, -0.02f, -0.15f), new(1.1f, 0.02f, 1)).Build(root, _cells, Resources.Load<Texture>("Textures/SolarCells"));
    }

    /// <summary>A body of foil between two wings, with a dish.</summary>
    [Resource("PlanetsUpgrade/Missions/Moon/Orbiter"), Resource("PlanetsUpgrade/Missions/Mars/Orbiter"), Resource("PlanetsUpgrade/Missions/Neptune/Orbiter")]
    private static void Orbiter(SceneObject root)
    {
        new CraftMesh().Box(default, new(0.36f, 0.5f, 0.36f)).Build(root, _foil);
        new CraftMesh().Tube(new(0, 0.25f, 0), new(0, 0.4f, 0), 0.03f).Tube(new(0, 0.4f, 0), new(0, 0.45f, 0), 0.32f)
            .Tube(new(-0.3f, 0, 0), new(0.3f, 0, 0), 0.02f).Build(root, _hull);
        // A wing spans 0.64 ± 0.34, from 0.3 to 0.98. It begins where the boom across the body
        // ends, and together the wings keep to the width of two units.
        new CraftMesh().Box(new(0.64f, 0, 0), new(0.68f, 0.012f, 0.4f)).Box(new(-0.64f, 0, 0), new(0.68f, 0.012f, 0.4f))
            .Build(root, _cells, Resources.Load<Texture>("Textures/SolarCells"));
    }

    [Resource("PlanetsUpgrade/UFOs/Saucer")]
    private static void Saucer(SceneObject root)
    {
        // The wider a disc, the thinner it is: stacked about one middle, the three give a stepped
        // lens. The dome starts at 0.16, the top of the thickest one.
        new CraftMesh().Tube(new(0, -0.03f, 0), new(0, 0.03f, 0), 1).Tube(new(0, -0.1f, 0), new(0, 0.1f, 0), 0.8f)
            .Tube(new(0, -0.16f, 0), new(0, 0.16f, 0), 0.55f).Build(root, _hull);
        new CraftMesh().Tube(new(0, 0.16f, 0), new(0, 0.3f, 0), 0.32f).Tube(new(0, 0.3f, 0), new(0, 0.38f, 0), 0.2f).Build(root, _cells);
    }

    /// <summary>
    /// GroundPiece draws its craters from a fixed seed, so the 14 on Mars are the first 14 of these
    /// 90, with the same places and sizes.
    /// </summary>
    [Resource("PlanetsUpgrade/Missions/Moon/FakeSurface")]
    private static void MoonGround(SceneObject root) => GroundPiece.Build(root, Foot, new(0.47f, 0.46f, 0.45f), craters: 90);

    [Resource("PlanetsUpgrade/Missions/Mars/FakeSurface")]
    private static void MarsGround(SceneObject root) => GroundPiece.Build(root, Foot, new(0.72f, 0.45f, 0.3f), craters: 14);

    [Resource("PlanetsUpgrade/Missions/Venus/FakeSurface")]
    private static void VenusGround(SceneObject root) => GroundPiece.Build(root, Foot, new(0.72f, 0.56f, 0.34f), craters: 0);

    /// <summary>
    /// Puts the loader and the surface on one object. The folder becomes the loader's source path,
    /// read as an engine resource.
    /// </summary>
    private static void Model<T>(SceneObject root, string folder) where T : TemplateSurface, new()
    {
        root.Add<TemplateResourceLoaderObject>(loader => (loader.SourcePath, loader.SourceType) = (folder, ResourceSourceType.EngineResource));
        root.Add<T>();
    }
}
