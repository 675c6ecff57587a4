using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>Reads from the live sky all that a photo has to know of it, and gives the sky the state of a photo for a while.</summary>
/// <remarks>Main thread. Whoever shows a photo's state uses <see cref="PhotoSky"/>, which also brings back the live one.</remarks>
public static partial class MetadataConstructor
{
    private static SkyViewer? Viewer => SkyCoreBase.Viewer as SkyViewer;

    /// <summary>The live sky, with what is chosen and seen in it.</summary>
    public static FullMetadata CreateMetadata()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky || ServiceInitializer.Instance<ISkySettings>() is not AppSettings set)
            return default;
        var isAr = ServiceInitializer.Instance<IRealityPlane>()?.Opened == true;
        var (selected, names) = (SkyCoreBase.SelectedObject, SceneObject.FindAny<CaptionsScript>());
        return new(CreateGeneral(sky, isAr), ConstellationsOf(set, isUsual: false), SkyOf(set, isUsual: false), ToolsOf(set, isUsual: false),
            CurveOf(set, isUsual: false),
            new() { ARMode = isAr },
            CreateObjectsMetadata(sky.TimeProvider.Jd, visibleOnly: true) with { NamedStarIds = names?.NamedStars(), NamePlaces = names?.NamePlaces() },
            new() { SelectedType = selected?.Type ?? SkyObjectType.None, SelectedId = selected?.Id ?? 0 });
    }

    /// <summary>What the live sky has besides: with it <see cref="ApplyMetadata"/> brings it back.</summary>
    public static TemporaryMetadata CreateTemporaryMetadata() => ServiceInitializer.Instance<ISkyCore>() is not { } sky ? default : new()
    {
        Now = sky.TimeProvider.Now,
        ObjectsMetadata = CreateObjectsMetadata(sky.TimeProvider.Jd, visibleOnly: false),
    };

    /// <summary>The orbits of satellites and small bodies as they are drawn now.</summary>
    public static VisibleObjectsMetadata CreateObjectsMetadata(double jd, bool visibleOnly)
    {
        var orbits = new VisibleObjectsMetadata
        {
            VisibleSatelliteTles = [],
            VisibleSatelliteIds = [],
            VisibleSSOEphemeris = [],
            VisibleSSOTypes = [],
            VisibleSSOIds = [],
        };
        foreach (var satellite in Objects<Satellite>(SkyObjectType.Satellite, jd, visibleOnly))
        {
            orbits.VisibleSatelliteTles.Add(new(satellite.Tle1, satellite.Tle2, satellite.MinJd, satellite.MaxJd));
            orbits.VisibleSatelliteIds.Add(satellite.Id);
        }

        var records = ServiceInitializer.Instance<SkyObjectsDataProvider>();
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Asteroid, SkyObjectType.Comet, SkyObjectType.Dwarf])
        {
            foreach (var body in Objects<SmallSolarObject>(type, jd, visibleOnly))
            {
                if (records?.Get<Ostrel.Sky.Data.SkyObject>((type, body.Id)) is not IHasEphemeris { Ephemeris: { } elements })
                    continue;
                orbits.VisibleSSOEphemeris.Add(elements);
                orbits.VisibleSSOTypes.Add((int)type);
                orbits.VisibleSSOIds.Add(body.Id);
            }
        }

        return orbits;
    }

    /// <summary>The place of a photo. A city that is gone from the list is a place at its coordinates.</summary>
    public static Location CreateLocation(GeneralMetadata meta)
    {
        if (meta.LocationId > 0 && ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.Locations(Localization.ActiveLanguage) is { } cities)
            foreach (var city in cities)
                if (city.Id == meta.LocationId)
                    return city;
        var type = Enum.IsDefined((Location.Type)meta.LocationType) ? (Location.Type)meta.LocationType : Location.Type.User;
        return new(Math.Clamp(meta.Latitude, -90, 90), Math.Clamp(meta.Longitude, -180, 180), meta.Altitude, meta.TimeZoneId, type);
    }

    /// <summary>The same, but never one that the device's next fix would replace.</summary>
    public static Location CreateUserLocation(GeneralMetadata meta) =>
        CreateLocation(meta) is var place && place.Kind == Location.Type.User ? place : new(Location.Type.User, place);

    public static void ApplySelectObject(OtherMetadata meta)
    {
        if (ServiceInitializer.Instance<ISelector>()?.Selection is not { } selection)
            return;
        selection.SelectedObject = null;
        if (meta.HasSelectedObject)
            selection.SelectedObject = ServiceInitializer.Instance<IObjects>()?.SkyObject(meta.SelectedType, meta.SelectedId);
    }

    /// <summary>The object that a tap would choose now; none on empty sky or on what is chosen already.</summary>
    /// <param name="pos">Pixels of the sky's picture, from its lower left corner.</param>
    public static (SkyObjectType Type, int Id) ChangeSelection(Vector2 pos)
    {
        if (ServiceInitializer.Instance<ISelector>()?.Selection is not { } selection)
            return default;
        var hit = selection.ObjectCaptionByScreenPosition(pos.X, pos.Y) ?? selection.ObjectByScreenPosition(pos.X, pos.Y);
        return hit == null || hit.IsEqualTo(selection.SelectedObject) ? default : (hit.Type, hit.Id);
    }

    private static IEnumerable<T> Objects<T>(SkyObjectType type, double jd, bool visibleOnly) where T : SkyObject
    {
        var all = ServiceInitializer.Instance<IObjects>()?.SkyObjects<T>(type) ?? [];
        return visibleOnly ? all.Where(one => SkyCoreBase.Viewer?.IsVisible(one, jd) == true) : all;
    }

    private static GeneralMetadata CreateGeneral(ISkyCore sky, bool isAr)
    {
        var (place, viewer) = (sky.LocationProvider.CurrentLocation, Viewer);
        return new()
        {
            Latitude = place.Latitude,
            Longitude = place.Longitude,
            Altitude = place.Altitude,
            LocationType = (int)place.Kind,
            LocationId = place.Id,
            TimeZoneId = sky.LocationProvider.TimeZone.Id,
            Jd = sky.TimeProvider.Jd,
            RaDec = viewer == null ? default : SkyUtils.WorldToRaDec(viewer.Forward),
            Scale = viewer?.Scale ?? 0,
            ZAngleForCaptions = SkyCoreBase.AngleForCaptions,
            Rotation = viewer == null ? Quaternion.Identity : (Quaternion)viewer.Rotation,
            Type = isAr ? PhotoType.AR : ServiceInitializer.Instance<OrvidSwitcher>()?.On == true ? PhotoType.Orvid : PhotoType.Sky,
            IsPortrait = IsPortrait,
            PixelScale = Utils.PixelScale(1),
            WindowScale = Screen.Scale,
        };
    }

    /// <summary>Of the sky's picture.</summary>
    private static bool IsPortrait => SkyScreen.Width < SkyScreen.Height;

    internal static ConstellationsMetadata ConstellationsOf(AppSettings set, bool isUsual) => new()
    {
        ConstellationImageVisible = set.ConstellationImageVisible.Get(isUsual),
        ConstellationGraphVisible = set.ConstellationGraphVisible.Get(isUsual),
        ConstellationBoundaryVisible = set.ConstellationBoundaryVisible.Get(isUsual),
        MagnifyStarsWhenConstellationSelected = set.MagnifyStarsWhenConstellationSelected.Get(isUsual),
        ConstellationVisible = set.ConstellationVisible.Get(isUsual),
        ConstellationImageBrightness = isUsual ? 0 : set.ConstellationImageBrightness,
    };

    internal static SkyMetadata SkyOf(AppSettings set, bool isUsual) => new()
    {
        NightMode = set.NightMode.Get(isUsual),
        LimitMagnitude = set.LimitMagnitude.Get(isUsual),
        Brightness = set.Brightness.Get(isUsual),
        DSOMode = set.DSOMode.Get(isUsual),
        AtmosphereVisible = set.AtmosphereVisible.Get(isUsual),
        ArtificialSatellites = set.ArtificialSatellites.Get(isUsual),
        MilkyWayBrightness = set.MilkyWayBrightness.Get(isUsual),
        OrreryMode = set.OrreryMode.Get(isUsual),
        OrreryScale = isUsual ? 0 : set.OrreryScale,
        LightPollution = isUsual ? 0 : set.EstimatedLightPollution,

        // Photos that don't tell it were always drawn again by what the user has now.
        SimulateLightSpeed = set.SimulateLightSpeed.Value,
    };

    internal static ToolsMetadata ToolsOf(AppSettings set, bool isUsual) => new()
    {
        Ecliptic = set.Ecliptic.Get(isUsual),
        ObjectCaptions = set.ObjectCaptions.Get(isUsual),
        TrajectoryVisible = set.TrajectoryVisible.Get(isUsual),
        TimeMarks = set.TimeMarks.Get(isUsual),
        GridVisible = set.GridVisible.Get(isUsual),
        SelectedTool = set.SelectedTool.Get(isUsual),
        CenterCoordinates = set.CenterCoordinates.Get(isUsual),
        Horizon = set.Horizon.Get(isUsual),
        ZenithNadir = set.ZenithNadir.Get(isUsual),
        CardinalPoints = set.CardinalPoints.Get(isUsual),
    };

    internal static TimelapseMetadata CurveOf(AppSettings set, bool isUsual) => new()
    {
        HasCurve = !isUsual && ServiceInitializer.Instance<ISkyCurveManager>()?.Curve != null,
        CurveType = isUsual ? default : set.CurveType,
        CurvePointMark = set.CurvePointMark.Get(isUsual),
        CurvePointFrequency = set.CurvePointFrequency.Get(isUsual),
        CurveUnderHorizon = set.CurveUnderHorizon.Get(isUsual),
        CurveShowLine = set.CurveShowLine.Get(isUsual),
        Layout = isUsual ? null : ServiceInitializer.Instance<ISkyCurveManager>()?.Layout,
    };

    /// <summary>What a new profile has.</summary>
    internal static T Usual<T>(Func<AppSettings, bool, T> of) where T : struct =>
        ServiceInitializer.Instance<ISkySettings>() is AppSettings set ? of(set, true) : default;

    /// <summary>The place and the view of now.</summary>
    internal static GeneralMetadata UsualGeneral(double takenJd, bool hasCamera)
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return new() { Jd = takenJd };
        var now = CreateGeneral(sky, hasCamera);

        // A place that the photo does tell mustn't get the number or the time zone of another one.
        return now with
        {
            Jd = takenJd,
            LocationType = (int)Location.Type.User,
            LocationId = -1,
            TimeZoneId = null,
            Rotation = default,
            PixelScale = 0,
            WindowScale = 0,
        };
    }

    private static T Get<T>(this State<T> state, bool isUsual) => isUsual ? state.Default : state.Value;
}
