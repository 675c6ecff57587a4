using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.Sky;

/// <summary>Finds the picture of any object: its own, or that of its kind. Large and distant pictures come later, through <see cref="IconLoaded"/>.</summary>
/// <remarks>
/// Whoever gets a picture from <see cref="BaseSkyObjectIconLoader.Icon"/> holds it, and gives it back through <see cref="UnloadTexture"/>.
/// A listener of <see cref="IconLoaded"/> that keeps the picture calls <see cref="Hold"/> first.
/// </remarks>
public sealed partial class SkyObjectIconLoader : BaseSkyObjectIconLoader
{
    private const string DeepSky = "DSO";
    private const int AsteroidExamples = 4, CometExamples = 4, Fragments = 3, SatelliteExamples = 10;

    private const string HazyCluster = "Pleiades";

    // The first whose key the short title contains.
    private static readonly (string Key, string File)[] _satelliteNames =
    [
        ("R/B", "RB_01"), ("STARLINK", "Starlink"), ("APRIZESAT", "aprizesat_v1"), ("GLONASS", "Glonass"), ("NAVSTAR", "GPS"), ("GPS ", "GPS"),
        ("GSAT", "GSAT-V1"), ("MEASAT 3", "Measat-3_v1"), ("NOAA", "NOAA_v1"), ("ORBCOMM", "Orbcomm-100-119"),
    ];

    // The letters of main-sequence stars, each with the B-V at which the next one begins.
    private static readonly (string Letter, float Bv)[] _temperatures = [("O", -0.3f), ("B", -0.02f), ("A", 0.3f), ("F", 0.58f), ("G", 0.81f), ("K", 1.4f)];

    private readonly ISkyObjectsInfoProvider? _skyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    /// <summary>Carries a picture that wasn't at hand when it was asked for.</summary>
    public event Action<SkyObject, Texture>? IconLoaded;

    /// <summary>One more holder.</summary>
    public Texture Hold(Texture texture)
    {
        if (_photographs.TryGetValue(texture, out var holders))
            _photographs[texture] = holders + 1;
        else
            SharedPictures.Hold(texture);
        return texture;
    }

    public void UnloadTexture(Texture? texture)
    {
        if (texture == null || SharedPictures.GiveBack(texture) || !_photographs.TryGetValue(texture, out var holders))
            return;
        if (holders > 1)
        {
            _photographs[texture] = holders - 1;
            return;
        }
        _photographs.Remove(texture);
        MediaDataProvider?.Unload(texture);
    }

    protected override Texture? AsteroidIcon(AsteroidSolarObject asteroid) =>
        ByTags("Asteroids", asteroid) ?? LoadTexture("Asteroids", AsteroidFile(asteroid.Id));

    protected override Texture? CometIcon(CometSolarObject comet) =>
        ByTags("Comets", comet) ?? LoadTexture("Comets", CometFile(comet.Id));

    protected override Texture? DwarfIcon(DwarfSolarObject dwarf) => ByTags("Dwarves", dwarf);

    protected override Texture? MeteorIcon(Meteor meteor) => LoadTexture("Events", "MeteorShowerRadiant");

    protected override Texture? MissionIcon(MissionSolarObject mission) => base.MissionIcon(mission) ?? LoadTexture("Missions", "Default");

    protected override Texture? SatelliteGroupIcon(SatelliteGroup group) =>
        LoadTexture("SatelliteGroup", group.Name?.Contains("starlink", StringComparison.OrdinalIgnoreCase) == true ? "Starlink" : "Default");

    protected override Texture? SatelliteIcon(Satellite satellite)
    {
        foreach (var name in SatelliteFiles(satellite.ModelId, satellite.NoradId, _skyObjectsInfoProvider.GetShortTitle(satellite), satellite.Id))
            if (LoadTexture("Satellites", name) is { } icon)
                return icon;
        return null;
    }

    protected override Texture? StarIcon(Star star)
    {
        foreach (var name in StarFiles(star.SpectralType, star.Bv))
            if (LoadTexture("Stars", name) is { } icon)
                return icon;
        return null;
    }

    protected override Texture? DeepSpaceObjectIcon(DeepSpaceObject deepSpace)
    {
        var tags = _skyObjectsInfoProvider.GetTags(deepSpace) ?? [];

        // Their own pictures leave the bright stars to the sky, and so are nearly black in a list.
        if (deepSpace.DeepSpaceType is DeepSpaceType.OpenStarCluster or DeepSpaceType.StellarAssociation && !tags.Contains(HazyCluster))
            return LoadTexture(DeepSky, KindOf(deepSpace));
        foreach (var tag in tags)
            if (PlainName.Is(tag) && Folders.Locate($"{BasePath}/{DeepSky}/{tag}.png") != null)
                return InBackground(deepSpace, $"{BasePath}/{DeepSky}/{tag}");
        return Photograph(deepSpace);
    }

    /// <summary>The file that shows one without a look of its own.</summary>
    public static string AsteroidFile(int id) => Example("Asteroid_", id, AsteroidExamples);
    public static string CometFile(int id) => Example("Comet_", id, CometExamples);

    /// <summary>The files that may show a satellite, the best first.</summary>
    public static IEnumerable<string> SatelliteFiles(string? modelId, int noradId, string? title, int id)
    {
        if (!string.IsNullOrEmpty(modelId))
            yield return modelId;
        yield return noradId.ToString(CultureInfo.InvariantCulture);
        if (title?.Contains("DEB", StringComparison.Ordinal) == true)
            yield return Example("DEB_", id, Fragments);
        foreach (var (key, file) in _satelliteNames)
            if (title?.Contains(key, StringComparison.Ordinal) == true)
            {
                yield return file;
                break;
            }
        yield return Example("fallback_", id, SatelliteExamples);
    }

    /// <summary>The files that may show a star, the best first: the letter of its temperature with the class of its size.</summary>
    /// <param name="spectralType">Most have none: their colour tells the letter.</param>
    /// <param name="bv">Colour index.</param>
    public static IEnumerable<string> StarFiles(string? spectralType, float bv)
    {
        if (!string.IsNullOrEmpty(spectralType) && Temperature(spectralType) is { } letter)
        {
            if (spectralType.Contains("Ia+", StringComparison.Ordinal))
                yield return letter + "Ia+";
            if (SizeClass().Match(spectralType) is { Success: true } size)
                yield return letter + size.Value;
            yield return letter + "V";
        }
        yield return (_temperatures.FirstOrDefault(it => bv < it.Bv).Letter ?? "M") + "V";
    }

    // Some begin with what kind of star it is: "sdB5", "dM4", "gK3".
    private static string? Temperature(string type)
    {
        return type[0] switch { 'R' or 'N' => "C", 'k' => "K", 's' => Letter(2), '(' or 'd' or 'g' => Letter(1), _ => Letter(0) };

        string? Letter(int index) => index < type.Length ? type[index].ToString() : null;
    }

    [GeneratedRegex("[VI]+")]
    private static partial Regex SizeClass();

    private static string Example(string name, int id, int count) =>
        string.Create(CultureInfo.InvariantCulture, $"{name}{(((id % count) + count) % count) + 1:00}");

    private Texture? ByTags(string folder, SkyObject obj) => LoadTexture(folder, _skyObjectsInfoProvider.GetTags(obj), ScalePostfix);
}
