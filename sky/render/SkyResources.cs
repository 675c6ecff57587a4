using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>The large files and computed pictures of the scene "Sky". Whoever knows early that it comes lets workers read them meanwhile.</summary>
public static class SkyResources
{
    public static void Prepare()
    {
        Resources.Prepare<byte[]>("catalogs/StarsIndex");
        Resources.Prepare<Texture>("Textures/MilkyWay/Band", "Textures/Sun/EclipseGlow", "Textures/Sun/Glare", "Textures/Sun/Grain");
        Resources.Prepare<Mesh>("Meshes/Stars/Trails", "Meshes/SkyDome/Close", "Meshes/SkyDome/Near", "Meshes/SkyDome/Middle", "Meshes/SkyDome/Wide");
        for (var i = 0; i < SkyBackdrop.StarMeshes; i++)
            Resources.Prepare<Mesh>($"Meshes/Stars/{i}");
    }

    /// <summary>
    /// Of the Sun, the Moon, the planets and the glow of a narrow field. Few of them are in the first picture: the others are best compiled
    /// while the sky stands still.
    /// </summary>
    public static IReadOnlyList<string> BodyShaders =>
        [.. SolarSystem.Shaders, .. MoonTemplates.Shaders, .. SunTemplates.Shaders, "bloom", "blur", "glow-tiles", "tone-map+GLOW", "tone-map+REST"];

    /// <summary>Compiles, a little in each frame, what that scene and its objects draw with.</summary>
    public static IEnumerator Compile()
    {
        foreach (var shader in BodyShaders)
        {
            Shader.Find(shader);
            yield return null;
        }
        foreach (var name in Resources.Names("Materials"))
        {
            Resources.Load<Material>($"Materials/{name}");
            yield return null;
        }
    }
}
