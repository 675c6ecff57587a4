/*
 * Turns a layer's name into its template: the hook PathManager.SurfacePath is asked first, then
 * the built-in table, and the result of the load is kept. Templates and modes live in one shared
 * instance, which an engine reset drops, so the next access starts with an empty cache and the
 * default modes.
 */
namespace Ostrel.Sky;

/// <summary>The templates of all kinds of layers by name, and the modes of a body.</summary>
/// <remarks>Each template is looked up once; a missing one is remembered.</remarks>
public sealed class SurfaceLoader
{
    public const string BaseMode = "BaseMode";

    /// <summary>Stands for the main layers of the body.</summary>
    public const string MainSurfaces = "Main";

    private const string Folder = "Templates/Solar/Surface/";

    /// <summary>
    /// Each name may stand here only once, because ToDictionary throws on a second.
    /// </summary>
    private static readonly string[] _builtIn =
    [
        "Atlas", "BumpCloud", "Bump", "Comet", "CometPointTail", "FakeLand", "Interior", "Mission", "Moon", "Panorama", "Point", "Ring", "Shadow", "Small",
        "Solid", "Sun", "HD", "Missions", "Saturn", "Uranus", "PlanetMoon", "UFO", "NewSolid", "Sun2", "Corona", "Prominences", "Halo", "SpacePoint",
    ];

    private static SurfaceLoader? _instance;
    private readonly Dictionary<string, string> _resourcePaths = _builtIn.ToDictionary(static name => name, static name => name switch
    {
        "BumpCloud" => Folder + "BumpCloudsSurface",
        "Sun2" => Folder + "SunSurface2",
        _ => $"{Folder}{name}Surface",
    });
    private readonly Dictionary<string, Template?> _templates = [];

    static SurfaceLoader() => Engine.OnReset(() => _instance = null);

    private SurfaceLoader() { }

    public static SurfaceLoader Instance => _instance ??= new SurfaceLoader();

    public Dictionary<string, string[]> SurfaceModes { get; set; } = new()
    {
        [BaseMode] = [MainSurfaces],
        ["AtlasMode"] = [MainSurfaces, "Atlas", "HD"],
        ["InteriorMode"] = ["Interior"],
        ["MissionsMode"] = [MainSurfaces, "Missions"],
    };

    public Template? GetSurfaceTemplate(string name)
    {
        if (!_templates.TryGetValue(name, out var template))
        {
            // Null or empty from the hook means the table decides: with SurfaceLoaderTune,
            // "SpacePoint" is answered by the hook, while "Moon" falls through to
            // Templates/Solar/Surface/MoonSurface.
            var path = PathManager.SurfacePath?.Invoke(name);
            if (string.IsNullOrEmpty(path))
                path = _resourcePaths.GetValueOrDefault(name);
            // Null is stored too, so a hook that is set later isn't asked again for this name.
            _templates[name] = template = path == null ? null : Resources.Load<Template>(path);
        }
        if (template == null)
            Log.Info($"NULL is {name}");
        return template;
    }
}
