/*
 * Registers the templates of globes and of the surfaces that they are built from. A body template
 * passes its surface names to Body, and a name such as "Solid" pairs with the path ending in
 * SolidSurface, so both must change together. Ground makes the surfaces that are balls: one
 * renderer, a loader for the pictures and the surface itself, all on the same object. Rings have a
 * template of their own, since their mesh is loaded too. Shader names used here also stand in
 * SolarSystem.Shaders, which has them compiled early; a new one belongs there as well.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the globes of the solar system are made of.</summary>
internal static class GlobeTemplates
{
    private static readonly Color _black = new(0, 0, 0);

    [Resource("Templates/Solar/PlanetBody")]
    private static void PlanetBody(SceneObject root) => Body(root, ["Solid"]);

    /// <summary>Globes with an archive of tiles, which take the place of the ground close up.</summary>
    [Resource("Templates/Solar/Mercury"), Resource("Templates/Solar/Pluto")]
    private static void TiledBody(SceneObject root) => Body(root, ["Solid", "HD"]);

    [Resource("Templates/Solar/PlanetMoon")]
    private static void PlanetMoon(SceneObject root) => Body(root, ["PlanetMoon"]);

    /// <summary>Moons with pictures of their own.</summary>
    [Resource("Templates/Solar/Io"), Resource("Templates/Solar/Europa"), Resource("Templates/Solar/Ganymede"), Resource("Templates/Solar/Callisto")]
    [Resource("Templates/Solar/Mimas"), Resource("Templates/Solar/Enceladus"), Resource("Templates/Solar/Tethys"), Resource("Templates/Solar/Dione")]
    [Resource("Templates/Solar/Rhea"), Resource("Templates/Solar/Iapetus"), Resource("Templates/Solar/Miranda"), Resource("Templates/Solar/Ariel")]
    [Resource("Templates/Solar/Umbriel"), Resource("Templates/Solar/Titania"), Resource("Templates/Solar/Oberon"), Resource("Templates/Solar/Triton")]
    [Resource("Templates/Solar/Charon")]
    private static void PaintedMoon(SceneObject root) => Body(root, ["Solid"]);

    /// <summary>
    /// The bodies with "Halo" here are Titan, Mars, Neptune and Venus, the same four that have a
    /// colour in PlanetAir. For any other tag PlanetAir gives black, so a new halo needs an entry
    /// there.
    /// </summary>
    [Resource("Templates/Solar/Titan")]
    private static void Titan(SceneObject root) => Body(root, ["NewSolid", "Halo"]);

    [Resource("Templates/Solar/Asteroid")]
    private static void Asteroid(SceneObject root) => Body(root, ["Small"]);

    [Resource("Templates/Solar/Dwarf")]
    private static void Dwarf(SceneObject root) => Body(root, ["Small"]);

    [Resource("Templates/Solar/Comet")]
    private static void Comet(SceneObject root) => Body(root, ["Comet"]);

    [Resource("Templates/Solar/Mars")]
    private static void Mars(SceneObject root) => Body(root, ["NewSolid", "Halo", "HD"]);

    [Resource("Templates/Solar/Jupiter")]
    private static void Jupiter(SceneObject root) => Body(root, ["NewSolid", "HD"]);

    [Resource("Templates/Solar/Neptune")]
    private static void Neptune(SceneObject root) => Body(root, ["NewSolid", "Halo"]);

    [Resource("Templates/Solar/Venus")]
    private static void Venus(SceneObject root) => Body(root, ["NewSolid", "BumpCloud", "Halo"]);

    /// <summary>
    /// The rings stand far out from the globe, so the default reach of 1.1 would be too small for
    /// this body and for Uranus.
    /// </summary>
    [Resource("Templates/Solar/Saturn")]
    private static void Saturn(SceneObject root) => Body(root, ["Saturn", "Ring"], 2.5f);

    [Resource("Templates/Solar/Uranus")]
    private static void Uranus(SceneObject root) => Body(root, ["Uranus", "Ring"], 2.2f);

    // Edges of the rings in Earth radii, on a globe whose equator is drawn with the planet's mean radius.
    [Resource("Templates/Solar/Surface/SaturnSurface")]
    private static void SaturnGround(SceneObject root)
    {
        // The texture is the picture of the rings, which runs from their inner edge at 0 to the
        // outer one at 1. The two radii must name those same edges, or the bands of the shadow
        // fall in the wrong places on the globe.
        var surface = Ground<SolidRingSurface>(root, "body+RINGS");
        (surface.ShadowTexture, surface.MaxRingRadius, surface.MinRingRadius) = (Resources.Load<Texture>("PlanetRings/Main/Saturn00"), 21.3f, 11.3f);
    }

    [Resource("Templates/Solar/Surface/UranusSurface")]
    private static void UranusGround(SceneObject root)
    {
        // These rings are narrow: the outer edge is only 7.97 / 6.52 ≈ 1.22 times as far out as
        // the inner one, against 21.3 / 11.3 ≈ 1.88 for Saturn.
        var surface = Ground<SolidRingSurface>(root, "body+RINGS");
        (surface.ShadowTexture, surface.MaxRingRadius, surface.MinRingRadius) = (Resources.Load<Texture>("PlanetRings/Main/Uranus00"), 7.97f, 6.52f);
    }

    [Resource("Templates/Solar/Surface/RingSurface")]
    private static void Ring(SceneObject root)
    {
        // Made first, because the loader and the surface below are both given this one renderer.
        var renderer = root.Add<MeshRenderer>();
        // Unlike Ground, this names a path for the mesh as well: RingContent registers the bands
        // and their pictures under "PlanetRings", and both are engine resources.
        root.Add<LodResourceLoaderObject>(loader =>
        {
            (loader.MeshRenderer, loader.Shaders) = (renderer, ["ring"]);
            (loader.MeshPath, loader.TexturesPath) = ("PlanetRings", "PlanetRings");
            (loader.MeshType, loader.TexturesType) = (ResourceSourceType.EngineResource, ResourceSourceType.EngineResource);
        });
        root.Add<RingSurface>(surface => surface.MeshRenderer = renderer);
    }

    [Resource("Templates/Solar/Surface/SolidSurface")]
    private static void Solid(SceneObject root) => Ground<SolidSurface>(root, "body");

    [Resource("Templates/Solar/Surface/PlanetMoonSurface")]
    private static void PlanetMoonGround(SceneObject root) => Ground<PlanetMoonSurface>(root, "body");

    [Resource("Templates/Solar/Surface/SmallSurface")]
    private static void Small(SceneObject root) => Ground<SmallSurface>(root, "body");

    [Resource("Templates/Solar/Surface/CometSurface")]
    private static void Nucleus(SceneObject root) => Ground<CometSurface>(root, "body");

    /// <summary>
    /// The ramp is black up to 0.48 and white at 1. In between it is warm: red is 1.5 times blue at
    /// 0.54 (0.24 to 0.16) and almost equal to it at 0.82 (0.93 to 0.91). The colour is set on the
    /// surface that Ground returns, after it has been added.
    /// </summary>
    [Resource("Templates/Solar/Surface/NewSolidSurface")]
    private static void NewSolid(SceneObject root) => Ground<AirySolidSurface>(root, "body+RIM").LightingColor = new ColorGradient(
        (0.48f, _black), (0.54f, new(0.24f, 0.2f, 0.16f)), (0.66f, new(0.72f, 0.7f, 0.67f)), (0.82f, new(0.93f, 0.92f, 0.91f)), (1, new(1, 1, 1)));

    /// <summary>
    /// Names and reach are set together while the body is being added. The default reach leaves a
    /// margin of a tenth round a globe without rings.
    /// </summary>
    private static void Body(SceneObject root, string[] surfaces, float reach = 1.1f) =>
        root.Add<SolarBody>(body => (body.SurfaceNames, body.Reach) = (surfaces, reach));

    /// <summary>A ball with the pictures of its body.</summary>
    public static T Ground<T>(SceneObject root, string shader) where T : SolidSurface, new()
    {
        // The loader and the surface must share this renderer: the one is told where to put what
        // it loads, the other what it is drawn with.
        var renderer = root.Add<MeshRenderer>();
        root.Add<LodResourceLoaderObject>(loader => (loader.MeshRenderer, loader.Shaders, loader.TexturesPath) = (renderer, [shader], "Planets"));
        return root.Add<T>(surface => surface.MeshRenderer = renderer);
    }
}
