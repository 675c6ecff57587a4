using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

// The way back into the sky. Nothing of a photo is stored on it: place and settings are borrowed, and the rest is set again at the end.
public static partial class MetadataConstructor
{
    /// <summary>Gives the sky the state of a photo, or back its own.</summary>
    /// <param name="live">Given when the live state comes back.</param>
    public static void ApplyMetadata(FullMetadata metadata, TemporaryMetadata? live)
    {
        // A curve borrows settings too, so it goes first.
        var curves = ServiceInitializer.Instance<ISkyCurveManager>();
        curves?.ResetCurve();
        if (ServiceInitializer.Instance<ISkySettings>() is not AppSettings set || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        SatelliteInterval.PhotoJd = live == null ? metadata.General.Jd : null;
        UpdateObjects(ServiceInitializer.Instance<IObjects>(), live?.ObjectsMetadata ?? metadata.VisibleObjects);
        set.TemporarilyDisableEffects.Value = live == null;
        set.Sounds.Borrow(false);
        ServiceInitializer.Instance<ITrajectoryManager>()?.HideTrajectories(animated: false);
        ApplySelectObject(metadata.Other);
        if (live == null)
            sky.LocationProvider.Borrow(CreateUserLocation(metadata.General));
        else
            sky.LocationProvider.GiveBack();
        ApplyView(sky, metadata.General, live);

        // The way back to the real clock takes the choice away.
        if (live is { Now: true })
            ApplySelectObject(metadata.Other);
        set.Sounds.GiveBack();
        ApplySettings(set, metadata, isBorrowed: live == null);
        SceneObject.FindAny<CaptionsScript>()?.NameStars(metadata.VisibleObjects.NamedStarIds ?? [],
            live == null ? metadata.VisibleObjects.NamePlaces ?? [] : []);
        if (metadata.Timelapse.HasCurve && SkyCoreBase.SelectedObject is SolarObject body && curves?.SupportedCurves(body).Contains(set.CurveType) == true)
            curves.Draw(set.CurveType, body, metadata.Timelapse.Layout);
    }

    /// <summary>Gives bodies the orbits that belong to a photo. What isn't known any more, or couldn't be read, keeps its own.</summary>
    public static void UpdateObjects(IObjects? registry, VisibleObjectsMetadata orbits)
    {
        if (registry is not Objects objects)
            return;
        var (ids, sets) = (orbits.VisibleSatelliteIds ?? [], orbits.VisibleSatelliteTles ?? []);
        var jd = SatelliteInterval.PhotoJd ?? TimeUtils.GetNowJD();
        for (var i = 0; i < Math.Min(ids.Count, sets.Count); i++)
        {
            // Elements without dates were right at the moment of the photo.
            var set = SatelliteInterval.PhotoJd == null ? sets[i] : sets[i] with
            {
                MinJd = sets[i].MinJd ?? jd - Satellite.ValidTimeInterval,
                MaxJd = sets[i].MaxJd ?? jd + Satellite.ValidTimeInterval,
            };
            if (objects.SkyObject<Satellite>(SkyObjectType.Satellite, ids[i]) is { } satellite
                && (set != new Ostrel.Sky.Data.Tle(satellite.Tle1, satellite.Tle2, satellite.MinJd, satellite.MaxJd)
                    || (satellite.ValidInterval(jd) != null && !satellite.IsPlacedAt(jd))))
                objects.UpdateSatelliteData(SkyObjectType.Satellite, ids[i], set);
        }

        var (types, numbers, elements) = (orbits.VisibleSSOTypes ?? [], orbits.VisibleSSOIds ?? [], orbits.VisibleSSOEphemeris ?? []);
        for (var i = 0; i < Math.Min(Math.Min(types.Count, numbers.Count), elements.Count); i++)
            if (elements[i] != default)
                objects.UpdateSmallSolarObject((SkyObjectType)types[i], numbers[i], elements[i]);
    }

    /// <summary>How a photo's rotation is seen on a screen of the other shape: turned by a quarter.</summary>
    public static (Quaternion Rotation, double ZAngle, bool IsLandscape) Turned(GeneralMetadata photo, bool isPortrait) => photo.IsPortrait == isPortrait
        ? (photo.Rotation, photo.ZAngleForCaptions, false)
        : (photo.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2), photo.ZAngleForCaptions + 90, true);

    private static void ApplyView(ISkyCore sky, GeneralMetadata general, TemporaryMetadata? live)
    {
        // What it reports would else be what it sets.
        if (Viewer is { } before)
            (before.CustomRotation, before.CustomZAngleForCaptions, before.CustomLandscapeOrientation) = (null, null, null);
        var selector = ServiceInitializer.Instance<ISelector>();
        if (live is { Now: true })
            selector?.Select(general.RaDec, general.Scale, now: true);
        else
            selector?.Select(general.RaDec, general.Scale, new SkyParams(general.Jd, sky.LocationProvider.CurrentLocation, sky.LocationProvider.TimeZone));
        if (live != null || Viewer is not { } viewer)
            return;
        var (rotation, angle, isLandscape) = Turned(general, IsPortrait);
        if (rotation.LengthSquared() > 0.5f)
            viewer.Rotation = rotation;
        (viewer.CustomRotation, viewer.CustomZAngleForCaptions, viewer.CustomLandscapeOrientation) = (viewer.Rotation, angle, isLandscape);
    }

    private static void ApplySettings(AppSettings set, FullMetadata metadata, bool isBorrowed)
    {
        var (figures, sky, tools, curve) = (metadata.Constellations, metadata.Sky, metadata.Tools, metadata.Timelapse);
        Show(set.ConstellationImageVisible, figures.ConstellationImageVisible);
        Show(set.ConstellationGraphVisible, figures.ConstellationGraphVisible);
        Show(set.ConstellationBoundaryVisible, figures.ConstellationBoundaryVisible);
        Show(set.MagnifyStarsWhenConstellationSelected, figures.MagnifyStarsWhenConstellationSelected);
        Show(set.ConstellationVisible, figures.ConstellationVisible);
        set.ConstellationImageBrightness = figures.ConstellationImageBrightness;
        Show(set.NightMode, sky.NightMode);
        Show(set.LimitMagnitude, sky.LimitMagnitude);
        Show(set.Brightness, sky.Brightness);
        Show(set.DSOMode, sky.DSOMode);
        Show(set.AtmosphereVisible, sky.AtmosphereVisible);
        Show(set.ArtificialSatellites, sky.ArtificialSatellites);
        Show(set.MilkyWayBrightness, sky.MilkyWayBrightness);
        Show(set.OrreryMode, sky.OrreryMode);
        set.OrreryScale = sky.OrreryScale;
        Show(set.LightPollution, sky.LightPollution);
        Show(set.ConsiderLightPollution, sky.LightPollution > 0);
        Show(set.SimulateLightSpeed, sky.SimulateLightSpeed);
        Show(set.Ecliptic, tools.Ecliptic);
        Show(set.ObjectCaptions, tools.ObjectCaptions);
        Show(set.TrajectoryVisible, tools.TrajectoryVisible);
        Show(set.TimeMarks, tools.TimeMarks);
        Show(set.GridVisible, tools.GridVisible);
        Show(set.SelectedTool, tools.SelectedTool);
        Show(set.CenterCoordinates, tools.CenterCoordinates);
        Show(set.Horizon, tools.Horizon);
        Show(set.ZenithNadir, tools.ZenithNadir);
        Show(set.CardinalPoints, tools.CardinalPoints);
        set.CurveType = curve.CurveType;
        Show(set.CurvePointMark, curve.CurvePointMark);
        Show(set.CurvePointFrequency, curve.CurvePointFrequency);
        Show(set.CurveUnderHorizon, curve.CurveUnderHorizon);
        Show(set.CurveShowLine, curve.CurveShowLine);

        void Show<T>(State<T> state, T value)
        {
            if (isBorrowed)
                state.Borrow(value);
            else
                state.GiveBack();
        }
    }
}
