/*
 * Offers a new mesh and a surface with a ramp of shadow colours under resource names, for tests to
 * load by name.
 */
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>Layers that only tests build.</summary>
internal static class Probes
{
    [Resource("Constellations/Probe")]
    private static Mesh Figure() => new();

    [Resource("Probes/NewMoon")]
    private static void NewMoon(SceneObject root)
    {
        // The loader and the surface share this renderer, so both act on one body.
        var renderer = root.Add<MeshRenderer>();
        root.Add<LodResourceLoaderObject>(loader => (loader.MeshRenderer, loader.Shaders) = (renderer, ["body+RIM"]));
        root.Add<NewMoonSurface>(surface =>
        {
            surface.MeshRenderer = renderer;
            surface.ShadowColor = new((0, new(0.2f, 0.1f, 0.05f)), (0.49f, new(0.3f, 0.2f, 0.15f)), (0.52f, new(0.8f, 0.8f, 0.8f)), (1, new(1, 1, 1)));
        });
    }
}
