using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.HiRes;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const double ArcSecond = 4.84813681109536e-6;
    private const double ConstellationDistance = 40;
    private const double Other = 0.001;
    private const int SpaceStation = 25544;

    // As seen from here, in radians.
    private const double MoonRadius = 0.0045;

    // Magnitudes by which a nebula must be brighter than a star to be seen over a town: its light is spread.
    private const float SpreadLight = 1.5f;

    // The faintest star of a sky in which the Milky Way is bright enough to have dark clouds before it.
    private const float BehindDarkClouds = 6;

    // Degrees.
    private const double CloserLook = 25;

    // Of the size from which on others are worth drawing.
    private const float SmallShare = 0.25f;

    private NxProStarsScript? _starsScript;
    private Func<SkyObjectCaches> _makeCaches = null!;

    /// <summary>How far outside the picture the Sun's or the Moon's middle may lie while a part of it still shows, in pixels.</summary>
    private double _maxSolarPixelSize;

    public float PixelSize(SkyObject? obj, double jd) => obj == null ? 0 : jd == Jd ? Caches(obj).PixelSize(obj, Clock.Frame) : GetPixelSize(obj, jd);
    public float GlobeSize(SkyObject? obj, double jd) => obj == null ? 0 : jd == Jd ? Caches(obj).GlobeSize(obj, Clock.Frame) : GetGlobeSize(obj, jd);
    public bool IsVisible(SkyObject? obj, double jd) => obj != null && (jd == Jd ? Caches(obj).IsVisible(obj, Clock.Frame) : GetVisibility(obj, jd));
    public double SurfaceRadius(SkyObject? obj, double jd) =>
        obj == null ? 0 : jd == Jd ? Caches(obj).SurfaceRadius(obj, Clock.Frame) : GetSurfaceRadius(obj, jd);
    public float Magnitude(SkyObject? obj) => obj == null ? float.PositiveInfinity : Caches(obj).Magnitude(obj, Jd);

    /// <summary>Whether it lies in the cone round the view.</summary>
    public bool GetFastVisibility(SkyObject obj, double jd) => Vector3D.Dot(Forward, obj.GetDirection(this, jd, Navigator)) >= UniversalCos;

    public bool UseFakeDistance(SolarObject solarObject) => _settings.OrreryMode.Value;

    public float SettingsFade() => SettingsFade(_settings);
    public static float SettingsFade(ISkySettings settings) => SkyUtils.SettingsFade(settings);

    /// <summary>The chosen object, the members of a chosen group, and the parent of a chosen body.</summary>
    /// <remarks>Small bodies are new objects every hour, and the chosen one stays the old one.</remarks>
    public bool IsNeeded(SkyObject obj) => SkyCoreBase.SelectedObject is { } selected && (selected.IsEqualTo(obj)
        || (selected is SatelliteGroup group && obj is Satellite && group.SatelliteIds.Contains(obj.Id))
        || (selected is SolarObject body && obj is SolarObject parent && body.Parent(Jd) == parent));

    public double TargetFov(SkyObject obj)
    {
        if (obj is DeepSpaceObject or SmallSolarObject)
            return NoSelectionLimit;
        var fov = StarCamera.FieldOfView;
        if (obj != _targetObject)
            return fov;
        return _flight.Processing ? Math.Min(fov, CameraFovByUniversal(FovByScale((float)_flight.Target.W)))
            : _zoom.Processing ? Math.Min(fov, CameraFovByUniversal(FovByScale(_zoom.Target))) : fov;
    }

    public double SkyObjectTargetFov(SkyObject obj, double jd)
    {
        if (obj is SmallSolarObject)
            return NoSelectionLimit;
        var from = Navigator.Position(jd);
        var gap = 1.5 * UniversalHeight / Math.Min(SkyScreen.Width, SkyScreen.Height);
        if (obj is SolarObject)
            return double.RadiansToDegrees(2 * Math.Atan2(gap * SurfaceRadius(obj, jd), Vector3D.Distance(obj.GetPosition(jd, Navigator), from)));
        var own = obj.TargetFov(from, jd, _skyCore.Navigator);
        return obj is DeepSpaceObject ? own * gap : own;
    }

    /// <summary>How far one may zoom in on it: until it is twice as large as it was framed, or until each point of its finest tiles has a pixel.</summary>
    private double ClosestFov(SkyObject obj)
    {
        var framed = SkyObjectTargetFov(obj, Jd);
        if ((obj == _objects.Sun || obj == _objects.Moon) && IsSunHidden)
            return framed;
        if (obj is not PlanetSolarObject { Name: { } name } || HDImageLoaderImpl.PixelsAcross(name) is not (> 0 and var pixels))
            return framed / 2;
        var share = Math.Min(SkyScreen.Width, SkyScreen.Height) / 1.5 / pixels;
        return Math.Min(framed / 2, double.RadiansToDegrees(2 * Math.Atan(HalfTan(framed) * share)));
    }

    public int LODNumber(SolarObject solarObject, double jd)
    {
        var distance = Vector3D.Distance(solarObject.GetPosition(jd, Navigator), Navigator.Position(jd));
        var pixels = SkyUtils.PixelSizeByRadius(UniversalHeight, UniversalTan, SurfaceRadius(solarObject, jd), distance);
        if (pixels < 1)
            return 0;
        // The nearest power of two, not the nearest exponent: 96 lies between 64 and 128.
        var (whole, exponent) = ((uint)pixels, BitOperations.Log2((uint)pixels));
        return Math.Clamp(exponent + (2 * whole >= 3u << exponent ? 1 : 0) - 6, 0, MAX_LODS);
    }

    public float LODCoef(SolarObject solarObject, double jd, int minLOD, int maxLOD) =>
        (Math.Clamp(MathF.Log2(Math.Min(UniversalHeight, GlobeSize(solarObject, jd))) - 6, minLOD, maxLOD) - minLOD) / (maxLOD - minLOD);

    private SkyObjectCaches Caches(SkyObject obj) => obj.LastSeen is { } seen && seen.Viewer == this ? seen : obj.LastSeen = _makeCaches();

    /// <summary>All share their five functions.</summary>
    private Func<SkyObjectCaches> CacheMaker()
    {
        Func<SkyObject, float> magnitude = obj => SkyObjectCaches.GetMagnitude(obj, _objects.Sun, Jd, _skyCore.Navigator);
        Func<SkyObject, float> pixelSize = obj => GetPixelSize(obj, Jd);
        Func<SkyObject, bool> visibility = obj => GetVisibility(obj, Jd);
        Func<SkyObject, double> surfaceRadius = obj => GetSurfaceRadius(obj, Jd);
        Func<SkyObject, float> globeSize = obj => GetGlobeSize(obj, Jd);
        return () => new(this, magnitude, pixelSize, visibility, surfaceRadius, globeSize);
    }

    /// <summary>The Moon stands before the middle of the Sun. Closer than both are framed there is nothing to see but its night.</summary>
    private bool IsSunHidden => _objects is { Sun: { } sun, Moon: { } moon }
        && Vector3D.Angle(sun.GetDirection(this, Jd, Navigator), moon.GetDirection(this, Jd, Navigator)) < MoonRadius;

    private float GetPixelSize(SkyObject obj, double jd)
    {
        switch (obj)
        {
            case Constellation figure:
                return SkyUtils.PixelSizeByRadius(Height, Tan, figure.RadiusInScene, ConstellationDistance);
            case DeepSpaceObject deepSpace:
                var size = Height * deepSpace.AngularDiameter / StarCamera.FieldOfView;
                return _settings.DSOMode.Value == DSOModeType.Icon ? Math.Max(size, 20 * Utils.PixelScale(1)) : size;
            case Star star:
                return StarsScript is { } field && field.ContainedInMesh(star) ? StarSize.Diameter(field.Shine(star.Magnitude).Radius) : 0;
            case Meteor:
                return (float)(Height * 0.19891236737965798 / UniversalTan);
            case SolarObject body:
                var globe = GlobeSize(body, jd);
                if (body is Satellite or SatelliteGroup || body.MinAllowablePixelSize() <= 0)
                    return globe;
                var light = StarlikePoint.Diameter(body, this, jd);
                return globe > body.MinAllowablePixelSize() ? Math.Max(globe, light) : light;
            case Santa santa:
                return SkyUtils.PixelSizeByRadius(Height, Tan, santa.SurfaceRadius, santa.Position.Length);
            default:
                return 0;
        }
    }

    private NxProStarsScript? StarsScript => _starsScript ??= SceneObject.FindAny<NxProStarsScript>();

    private float GetGlobeSize(SkyObject obj, double jd)
    {
        if (obj is not SolarObject body)
            return GetPixelSize(obj, jd);
        var size = SkyUtils.PixelSizeByRadius(Height, Tan, SurfaceRadius(body, jd), Vector3D.Distance(body.GetPosition(jd, Navigator), _position));
        var least = body.MinAllowablePixelSize();
        if (body.Type == SkyObjectType.Mission)
            return size >= least && IsNeeded(body) ? size : least;
        if (size >= least)
        {
            // Satellites are too small for their models to be told apart from each other; only the space station shows its own.
            return body is SatelliteGroup || (body is Satellite && body.Id != SpaceStation) ? least : size;
        }
        if (body.Type is not (SkyObjectType.Planet or SkyObjectType.Satellite or SkyObjectType.SatelliteGroup) && body is not SmallSolarObject)
            return IsNeeded(body) || body == _trackedObject ? least : least * Math.Clamp((10 * _scale) - 1, 0, 1);
        if (body is CometSolarObject comet && comet.MayTailBeVisible(jd))
            return least;
        var fade = Math.Clamp((Math.Log(least / size) / (-20 * SettingsFade(_settings))) + 1, 0, 1);
        var shown = (float)(least * fade);
        return body.IsEqualTo(SkyCoreBase.SelectedObject) ? Math.Max(shown, 5 * Utils.NotRoundedPixelScale(1)) : shown;
    }

    // A telescope that frames a small galaxy shows its neighbours too. Degrees and magnitudes.
    private const double TelescopeField = 1;
    private const float TelescopeGain = 3;

    private bool GetVisibility(SkyObject obj, double jd)
    {
        if (IsNeeded(obj))
            return true;

        // A dark cloud has no magnitude. Other objects without one are shown where they have pictures, to those who look closer.
        var cloud = obj as DeepSpaceObject;
        var isDark = cloud?.DeepSpaceType == DeepSpaceType.DarkNebula;
        var magnitude = cloud != null && UniversalFieldOfView < CloserLook && DeepSkyPaintings.Has(cloud) ? cloud.ShownMagnitude : Magnitude(obj);
        if (obj != _objects.Sun && obj != _objects.Moon && !obj.IsEqualTo(_trackedObject) && !isDark
            && magnitude > _settings.LimitMagnitude.Value + (cloud != null && UniversalFieldOfView < TelescopeField ? TelescopeGain : 0))
            return false;
        if (cloud != null && _settings.EstimatedLightPollution > 0 && SkyUtils.FaintestStar(_settings, UniversalFieldOfView)
            < (isDark ? BehindDarkClouds : Math.Max(StarDimming.AsStar(cloud), magnitude + SpreadLight)))
            return false;
        if (obj is Satellite && _settings.ArtificialSatellites.Value == SatelliteModeType.Off)
            return false;
        var position = obj is SolarObject ? obj.GetPosition(jd, Navigator) : default;
        if (obj.Type == SkyObjectType.Mission)
            return !((SolarObject)obj).IsBehindParent(_position, jd, Navigator);

        var s = WorldToScreenCenteredPoint(obj.GetDirection(this, jd, Navigator));
        if (s.Z <= 0)
            return false;
        var outside = Math.Max((2 * Math.Abs(s.X)) - SkyScreen.Width, (2 * Math.Abs(s.Y)) - SkyScreen.Height);
        if (obj is not (Constellation or DeepSpaceObject) && outside > _maxSolarPixelSize)
            return false;
        double size = GlobeSize(obj, jd);
        var radius = SurfaceRadius(obj, jd);
        if (obj is CometSolarObject comet)
        {
            radius = comet.EstimatedTailSize(jd, Navigator, this);
            size = Math.Max(size, SkyUtils.PixelSizeByRadius(Height, Tan, radius, Vector3D.Distance(position, _position)));
        }
        if (size <= 0 || outside > size)
            return false;
        if (obj is SolarObject && radius / Vector3D.Distance(position, _position) / UniversalTan < ArcSecond)
            return false;
        return obj is not DeepSpaceObject deepSpace || _settings.DSOMode.Value != DSOModeType.ImageOnly || size > LeastSize(deepSpace);
    }

    /// <summary>Pixels. Whoever looks closer finds the small ones with pictures among the stars, like the Ring Nebula between its two.</summary>
    private float LeastSize(DeepSpaceObject dso) =>
        dso.MinVisibleKoef * (UniversalFieldOfView < CloserLook && DeepSkyPaintings.Has(dso) ? SmallShare : 1);

    /// <summary>The radius with which a body is drawn.</summary>
    private double GetSurfaceRadius(SkyObject obj, double jd) => obj switch
    {
        Satellite => obj.Id == SpaceStation ? Satellite.SurfaceRadius : 0.00001,
        SolarObject body => body.Type switch
        {
            SkyObjectType.Dwarf => Math.Min(body.SurfaceRadiusAtMaximalZoom, 0.18),
            SkyObjectType.Asteroid => Math.Min(body.SurfaceRadiusAtMaximalZoom, 0.09),
            SkyObjectType.Planet => PlanetRadius(body, jd),
            _ => body.SurfaceRadiusAtMaximalZoom,
        },
        Santa santa => santa.SurfaceRadius,
        _ => Other,
    };

    // In orrery mode every body takes the size of the Sun, by its distance.
    private double PlanetRadius(SolarObject planet, double jd)
    {
        var radius = EnlargedRadius(planet, jd);
        var (isOrrery, scale) = (_settings.OrreryMode.Value, _settings.OrreryScale);
        if ((planet.IsMoon && planet != _objects.Moon) || !(isOrrery || scale > 0))
            return radius;
        var distance = Vector3D.Distance(planet.GetPosition(jd, Navigator), _position);
        if (planet == _objects.Sun || planet == _objects.Moon)
            return MainRadius(planet, radius, distance, scale, isOrrery);
        if (scale <= 0 || _objects.Sun is not { } sun)
            return radius;
        var sunDistance = Vector3D.Distance(sun.GetPosition(jd, Navigator), _position);
        var sunRadius = MainRadius(sun, EnlargedRadius(sun, jd), sunDistance, scale, isOrrery);
        return distance / sunDistance * (scale < 0.5f ? double.Lerp(radius, sunRadius, 2 * scale) : sunRadius);
    }

    private double MainRadius(SolarObject planet, double radius, double distance, float scale, bool isOrrery)
    {
        var smallest = UniversalTan * SolarObjectExtensions.DefaultMinAllowablePixelSize(planet) * distance / UniversalHeight;
        var soft = radius < 2 * smallest ? (radius / 2) + smallest : radius;
        var from = isOrrery ? soft : radius;
        var to = scale > 0 && isOrrery ? soft * 1.5 : soft;
        return double.Lerp(from, to, scale < 0.5f ? 0 : (2 * scale) - 1);
    }

    // Sun and Moon may be drawn larger than they are. The closer the zoom brings them to filling the screen, the truer they get.
    private double EnlargedRadius(SolarObject planet, double jd)
    {
        var scale = planet == _objects.Sun || planet == _objects.Moon ? Math.Max(_settings.SunAndMoonScale.Value, 1) : 1;
        if (scale <= 1 || _infoState.IsInfoMode)
            return planet.Radius;
        var position = planet.GetPosition(jd, Navigator);
        var distance = Vector3D.Distance(position, _position);
        var now = planet.Radius / (distance * UniversalTan);
        var widest = planet.Radius / (Vector3D.Distance(position, Navigator.Position(jd)) * HalfTan(MaxFov));
        var full = Math.Min(SkyScreen.Width, SkyScreen.Height) / (1.5 * UniversalHeight);
        var way = (now - widest) / (full - widest);
        return Math.Max(planet.Radius, UniversalTan * distance * ((full * way) + (widest * scale * (1 - way))));
    }

    /// <summary>How strongly a path is drawn: less when it is tiny, when it runs inside a deep-sky object, or straight away from the viewer.</summary>
    public float TrajectoryAlpha(ITrajectoryObject trajectoryObject)
    {
        var jd = Jd + trajectoryObject.TrajectoryTimeShift;
        var position = PathPoint(trajectoryObject, jd);
        var distance = position.Length;
        var size = trajectoryObject.TrajectorySize(jd, false);
        var alpha = Math.Min(1, Math.Atan2(size, distance) / Math.Atan(50 * UniversalTan * Utils.NotRoundedPixelScale(1) / UniversalHeight));
        if (trajectoryObject is RelativeTrajectoryObject { SkyObject: DeepSpaceObject deepSpace })
            alpha = Math.Min(alpha, Math.Clamp((_universalFov - (5 * deepSpace.AngularDiameter)) / (15 * deepSpace.AngularDiameter), 0, 1));

        var step = Math.Min(1, distance * UniversalTan / size) * trajectoryObject.TrajectoryPeriod(jd) * 0.5;
        var (here, after, before) = (WorldToScreenCenteredPoint(position), WorldToScreenCenteredPoint(PathPoint(trajectoryObject, jd + step)),
            WorldToScreenCenteredPoint(PathPoint(trajectoryObject, jd - step)));
        if (here.Z <= 0 || after.Z <= 0 || before.Z <= 0)
            return (float)alpha;
        var pixels = SkyUtils.PixelSizeByRadius(Height, Tan, trajectoryObject.TrajectoryObjectSize(Jd, this, false), distance);
        return (float)Math.Min(alpha, Math.Clamp((Vector3D.Distance(after, here) + Vector3D.Distance(before, here)) / pixels, 0, 1));
    }

    // A point of a path, from the viewer.
    private Vector3D PathPoint(ITrajectoryObject path, double jd) =>
        (path.TrajectoryRotation(Jd) * path.TrajectoryPosition(jd, false)) + (path.TrajectoryFocus(Jd, this, false) - _position);
}
