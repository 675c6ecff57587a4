using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Keeps one drawing for each deep-sky object that is on the screen or chosen, and dims them with the sky.</summary>
[Order(-200)]
public sealed class DSOScript : Component
{
    private const string ImageTemplate = "Templates/DSO/Image";

    // Pictures that are a few pixels large in the usual view would drown in the sky: there they are so much brighter. Degrees.
    private const float GlowGain = 2;
    private const float GlowFrom = 30;
    private const float GlowFull = 60;

    // Pixels: larger pictures need no help.
    private const float SmallPicture = 20, LargePicture = 60;

    // The least share of its light with which an object is noticed.
    private const float Noticed = 0.4f;

    // Of the thousands that aren't drawn each is looked at in every fourth frame.
    private const int Turns = 4;

    private static readonly PropertyId _brightnessId = "_Brightness", _scaleId = "_Scale";

    private readonly Dictionary<int, DeepSpaceSceneObject> _renderers = [];
    private readonly List<DeepSpaceObject> _all = [];

    // Of each of them, where it stands, how far it reaches, and whether it was drawn when it was last looked at.
    private Vector3D[] _directions = [];
    private (double Sin, double Cos)[] _reaches = [];
    private bool[] _isDrawn = [];
    private readonly List<int> _gone = [];
    private bool _isOutdated = true;
    private IObjects? _objects;
    private ISkyObjectsInfoProvider? _infoProvider;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private IInfoState? _infoState;

    /// <summary>Set in the scene.</summary>
    public DSOIconProvider? IconProvider { get; set; }

    /// <summary>What the picture of a larger neighbour shows already: it has a name and nothing else.</summary>
    public static bool IsHeld(DeepSpaceObject dso) => DeepSkyPaintings.IsPart(dso);

    public DeepSpaceSceneObject? CreateDSOSceneObject(DeepSpaceObject? dso, string templatePath)
    {
        if (dso == null || _timeData == null || SkyCoreBase.Viewer is not { } viewer)
            return null;
        var made = Resources.Load<Template>(templatePath)?.Create(SceneObject, root =>
        {
            if (root.Get<DeepSpaceSceneObject>() is not { } drawing)
                return;
            (drawing.Dso, drawing.TimeData, drawing.Viewer, drawing.InfoState) = (dso, _timeData, viewer, _infoState);
            drawing.MainTag = _infoProvider?.GetMainTag(dso) ?? "";
            root.Name = drawing.MainTag;
            if (drawing is NxProDeepSpaceImageSceneObject image)
                image.IconProvider = IconProvider;
        });
        if (made?.Get<DeepSpaceSceneObject>() is { } drawing)
            return drawing;
        made?.Destroy();
        return null;
    }

    /// <summary>What a bright sky leaves of it, 0 to 1. No instrument makes a patch of light stand out any better.</summary>
    public static float LeftOf(DeepSpaceObject dso) => SkyBehind.Atmosphere is { Dimming: > 0 and var dimming }
        ? StarDimming.ComesOut(StarDimming.AsStar(dso), dimming, SkyObjectContrastExtensions.EyeField) : 1;

    /// <summary>Whether one notices it in the sky as it is now.</summary>
    public static bool HasComeOut(DeepSpaceObject dso) => LeftOf(dso) >= Noticed;

    public void ResetObjects()
    {
        foreach (var drawing in _renderers.Values)
            drawing.SceneObject.Destroy();
        _renderers.Clear();
    }

    public void OnModeChanged()
    {
        foreach (var drawing in _renderers.Values)
            (drawing as NxProDeepSpaceImageSceneObject)?.UpdateIconColor();
    }

    protected override void OnStart()
    {
        (_objects, _infoProvider) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyObjectsInfoProvider>());
        (_settings, _timeData, _infoState) =
            (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());
        Styles.Instance.OnModeChanged += OnModeChanged;
        if (_objects != null)
            _objects.ObjectsUpdated += Outdate;
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= OnModeChanged;
        if (_objects != null)
            _objects.ObjectsUpdated -= Outdate;
    }

    [MethodImpl(EarlyCode.Whole)]
    protected override void OnUpdate()
    {
        if (SkyCoreBase.Viewer is not { IsResting: false } viewer || _timeData == null || _objects == null)
            return;
        var mayWait = !Collect(_objects.SkyObjects(SkyObjectType.DeepSpace)) && _settings?.TemporarilyDisableEffects.Value != true;
        var jd = _timeData.Jd;
        var (cone, selected) = (new ViewCone(viewer), SkyCoreBase.SelectedObject);
        for (var i = 0; i < _directions.Length; i++)
        {
            if (mayWait && !_isDrawn[i] && (i + Clock.Frame) % Turns != 0)
                continue;
            _isDrawn[i] = cone.Meets(_directions[i], _reaches[i]) && viewer.IsVisible(_all[i], jd);
            if (_isDrawn[i])
                Show(_all[i], viewer, jd);
        }

        if (selected is DeepSpaceObject && _objects.SkyObject(SkyObjectType.DeepSpace, selected.Id) is DeepSpaceObject chosen)
            Show(chosen, viewer, jd);
        foreach (var (id, drawing) in _renderers)
            if (drawing.ShownFrame != Clock.Frame)
                _gone.Add(id);
        foreach (var id in _gone)
            if (_renderers.Remove(id, out var drawing))
                drawing.SceneObject.Destroy();
        _gone.Clear();
        if (_settings != null && _renderers.Count > 0)
            Dim(viewer, jd, selected);
    }

    /// <returns>Whether there are others than before.</returns>
    private bool Collect(IReadOnlyCollection<SkyObject> known)
    {
        if (!_isOutdated && _all.Count == known.Count)
            return false;
        _all.Clear();
        _all.AddRange(known.OfType<DeepSpaceObject>());
        _directions = [.. _all.Select(dso => dso.Direction)];
        _reaches = [.. _all.Select(ViewCone.ReachOf)];
        _isDrawn = new bool[_all.Count];
        _isOutdated = false;

        // The server may have taken some back.
        foreach (var (id, drawing) in _renderers)
            if (_objects!.SkyObject(SkyObjectType.DeepSpace, id) == null)
            {
                _renderers.Remove(id);
                drawing.SceneObject.Destroy();
            }
        return true;
    }

    private void Outdate(SkyObjectType type, IEnumerable<SkyObject>? changed) => _isOutdated |= type == SkyObjectType.DeepSpace;

    private void Show(DeepSpaceObject dso, IViewer viewer, double jd)
    {
        if (!_renderers.TryGetValue(dso.Id, out var drawing))
        {
            drawing = CreateDSOSceneObject(dso, ImageTemplate);
            if (drawing == null)
                return;
            _renderers.Add(dso.Id, drawing);
        }
        (drawing.Dso, drawing.ShownFrame) = (dso, Clock.Frame);
        drawing.ShowVisible(viewer.PixelSize(dso, jd) > dso.MinPixelSize);
    }

    private void Dim(IViewer viewer, double jd, SkyObject? selected)
    {
        // The Moon takes a part of all of them from the naked eye. Each keeps its name, and who looks closer sees it as ever.
        var byMoon = SkyBehind.Atmosphere is { } air ? air.ByMoon * air.BrightnessScale : 0;
        var settingsFade = SkyUtils.SettingsFade(_settings!) * MathF.Pow(10, -0.4f * byMoon);
        var gain = GlowGain * Math.Clamp((viewer.UniversalFieldOfView - GlowFrom) / (GlowFull - GlowFrom), 0, 1);
        var step = _settings!.TemporarilyDisableEffects.Value ? 1 : Clock.Delta;
        foreach (var drawing in _renderers.Values)
        {
            var (size, fade) = (viewer.PixelSize(drawing.Dso, jd), settingsFade * LeftOf(drawing.Dso));
            var small = Math.Clamp((LargePicture - size) / (LargePicture - SmallPicture), 0, 1);
            drawing.MeshRenderer?.Material?.Set(_brightnessId, fade * (1 + (gain * small)));
            if (drawing.PointRenderer?.Material is not { } point)
                continue;
            var brightness = Math.Clamp(point.Float(_brightnessId), 0, 1);
            MathEx.GoTo(ref brightness, IsShown(drawing) ? fade : 0, step);
            point.Set(_brightnessId, brightness);
            point.Set(_scaleId, size / SkyScreen.Height);
        }

        bool IsShown(DeepSpaceSceneObject drawing) =>
            !IsHeld(drawing.Dso) && (drawing.Dso.IsEqualTo(selected) || viewer.IsVisible(drawing.Dso, jd));
    }
}
