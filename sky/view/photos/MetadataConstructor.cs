using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>Reads from the live sky all that a photo has to know of it, and gives the sky the state of a photo for a while.</summary>
/// <remarks>Main thread. Who shows a photo's state uses <see cref="PhotoSky"/>, which also brings back the live one.</remarks>
public static partial class MetadataConstructor
{
    private static SkyViewer? Viewer => SkyCoreBase.Viewer as SkyViewer;

    /// <summary>The live sky, with what is chosen and seen in it.</summary>
    public static FullMetadata CreateMetadata()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky || ServiceInitializer.Instance<ISkySettings>() is not AppSettings set)
            return default;
        var isAr = ServiceInitializer.Instance<IRealityPlane>()?.Opened == true;
        var selected = SkyCoreBase.SelectedObject;
        return new(CreateGeneral(sky, isAr), ConstellationsOf(set), SkyOf(set), ToolsOf(set),
            new()
            {
                HasCurve = ServiceInitializer.Instance<ISkyCurveManager>()?.Curve != null,
                CurveType = set.CurveType,
                CurvePointMark = set.CurvePointMark.Value,
                CurvePointFrequency = set.CurvePointFrequency.Value,
                CurveUnderHorizon = set.CurveUnderHorizon.Value,
                CurveShowLine = set.CurveShowLine.Value,
            },
            new() { ARMode = isAr },
            CreateObjectsMetadata(sky.TimeProvider.Jd, visibleOnly: true),
            new() { SelectedType = selected?.type ?? SkyObjectType.None, SelectedId = selected?.id ?? 0 });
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
        var orbits = new VisibleObjectsMetadata { VisibleSatelliteTles = [], VisibleSatelliteIds = [], VisibleSSOEphemeris = [], VisibleSSOTypes = [], VisibleSSOIds = [] };
        foreach (var satellite in Objects<Satellite>(SkyObjectType.Satellite, jd, visibleOnly))
        {
            orbits.VisibleSatelliteTles.Add(new(satellite.Tle1, satellite.Tle2, satellite.MinJd, satellite.MaxJd));
            orbits.VisibleSatelliteIds.Add(satellite.id);
        }

        var records = ServiceInitializer.Instance<SkyObjectsDataProvider>();
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Asteroid, SkyObjectType.Comet, SkyObjectType.Dwarf])
        {
            foreach (var body in Objects<SmallSolarObject>(type, jd, visibleOnly))
            {
                if (records?.Get<Ostrel.Sky.Data.SkyObject>((type, body.id)) is not IHasEphemeris { Ephemeris: { } elements })
                    continue;
                orbits.VisibleSSOEphemeris.Add(elements);
                orbits.VisibleSSOTypes.Add((int)type);
                orbits.VisibleSSOIds.Add(body.id);
            }
        }

        return orbits;
    }

    /// <summary>The place of a photo. A city that is gone from the list is a place at its coordinates.</summary>
    public static Location CreateLocation(GeneralMetadata meta)
    {
        if (meta.LocationId > 0 && ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.Locations(Localization.activeLanguage) is { } cities)
            foreach (var city in cities)
                if (city.id == meta.LocationId)
                    return city;
        var type = Enum.IsDefined((Location.Type)meta.LocationType) ? (Location.Type)meta.LocationType : Location.Type.User;
        return new(Math.Clamp(meta.Latitude, -90, 90), Math.Clamp(meta.Longitude, -180, 180), meta.Altitude, meta.TimeZoneId, type);
    }

    /// <summary>The same, but never one that the device's next fix would replace.</summary>
    public static Location CreateUserLocation(GeneralMetadata meta) =>
        CreateLocation(meta) is var place && place.type == Location.Type.User ? place : new(Location.Type.User, place);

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
        return hit == null || hit.IsEqualTo(selection.SelectedObject) ? default : (hit.type, hit.id);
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
            LocationType = (int)place.type,
            LocationId = place.id,
            TimeZoneId = sky.LocationProvider.TimeZone.Id,
            Jd = sky.TimeProvider.Jd,
            RaDec = viewer == null ? default : SkyUtils.WorldToRaDec(viewer.Forward),
            Scale = viewer?.Scale ?? 0,
            ZAngleForCaptions = SkyCoreBase.AngleForCaptions,
            Rotation = viewer == null ? Quaternion.Identity : (Quaternion)viewer.Rotation,
            Type = isAr ? PhotoType.AR : ServiceInitializer.Instance<OrvidSwitcher>()?.On == true ? PhotoType.Orvid : PhotoType.Sky,
            IsPortrait = IsPortrait,
            PixelScale = Utils.PixelScale(1),
        };
    }

    /// <summary>Of the sky's picture.</summary>
    private static bool IsPortrait => SkyScreen.Width < SkyScreen.Height;

    private static ConstellationsMetadata ConstellationsOf(AppSettings set) => new()
    {
        ConstellationImageVisible = set.ConstellationImageVisible.Value,
        ConstellationGraphVisible = set.ConstellationGraphVisible.Value,
        ConstellationBoundaryVisible = set.ConstellationBoundaryVisible.Value,
        MagnifyStarsWhenConstellationSelected = set.MagnifyStarsWhenConstellationSelected.Value,
        ConstellationVisible = set.ConstellationVisible.Value,
        ConstellationImageBrightness = set.ConstellationImageBrightness,
    };

    private static SkyMetadata SkyOf(AppSettings set) => new()
    {
        NightMode = set.NightMode.Value,
        LimitMagnitude = set.LimitMagnitude.Value,
        Brightness = set.Brightness.Value,
        DSOMode = set.DSOMode.Value,
        AtmosphereVisible = set.AtmosphereVisible.Value,
        ArtificialSatellites = set.ArtificialSatellites.Value,
        MilkyWayBrightness = set.MilkyWayBrightness.Value,
        OrreryMode = set.OrreryMode.Value,
        OrreryScale = set.OrreryScale,
    };

    private static ToolsMetadata ToolsOf(AppSettings set) => new()
    {
        Ecliptic = set.Ecliptic.Value,
        ObjectCaptions = set.ObjectCaptions.Value,
        TrajectoryVisible = set.TrajectoryVisible.Value,
        TimeMarks = set.TimeMarks.Value,
        GridVisible = set.GridVisible.Value,
        SelectedTool = set.SelectedTool.Value,
        CenterCoordinates = set.CenterCoordinates.Value,
        Horizon = set.Horizon.Value,
        ZenithNadir = set.ZenithNadir.Value,
        CardinalPoints = set.CardinalPoints.Value,
    };
}
