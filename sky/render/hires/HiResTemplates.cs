/*
 * Builds the surface template by adding a single HDSurface to its root.
 */
using Ostrel.Sky.HiRes;

namespace Ostrel.NoctovaPro;

internal static class HiResTemplates
{
    [Resource("Templates/Solar/Surface/HDSurface")]
    private static void Surface(SceneObject root) => root.Add<HDSurface>();
}
