using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Writes the names of objects beside them: chooses them once a second, and in every frame keeps them in place and out of each other's way.</summary>
/// <remarks>It works after the camera and the bodies have moved.</remarks>
[Order(-200)]
public sealed partial class CaptionsScript : Component
{
    private const int KindBits = 4;

    private static readonly Comparison<SkyObjectCaption> _byRank = (a, b) => a.Rank.CompareTo(b.Rank);

    private readonly Dictionary<long, SkyObjectCaption> _captions = [];

    private readonly List<SkyObjectCaption> _sorted = [];

    private IObjects? _objects;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private IRealityPlaneState? _reality;
    private ISkyObjectsInfoProvider? _infoProvider;
    private ISelection? _selection;
    private SolarScript? _solarScript;
    private ConstellationsScript? _constellationsScript;
    private NxProStarsScript? _starsScript;
    private ToolsController? _tools;
    private WorldSideLabels? _sides;

    // A picture is taken of this frame, and whether names come and go in it without fading.
    private bool _isPictured;
    private bool _isAtOnce;

    private bool IsPhoto => SkyScreen.IsUsed || _isPictured;

    /// <summary>What the name of the chosen object and the icon beside it take on the screen, with a margin.</summary>
    /// <value>The middle, in pixels from that of the screen, and half its size; null when it isn't seen.</value>
    public (Vector2 Middle, Vector2 Half)? RoomOfChosen
    {
        get
        {
            if (SkyCoreBase.SelectedObject is not { } chosen || _captions.GetValueOrDefault(Hash(chosen)) is not { SceneObject.Active: true } name)
                return null;
            return RoomAround(name);
        }
    }

    /// <summary>Makes a name; set in the scene.</summary>
    public Template? CaptionTemplate { get; set; }

    /// <summary>The satellites that are drawn now; null for none.</summary>
    public Func<IReadOnlyList<Satellite>>? SatellitesOnScreen { get; set; }

    /// <summary>Adds what lies over the sky in the window: the middle of each control, in pixels from that of the window, and half its size.</summary>
    public Action<List<(Vector2 Middle, Vector2 Half)>>? FindControls { get; set; }

    /// <summary>Pictures of the sky are taken without the name of the chosen object.</summary>
    public bool IsSelectedObjectCaptionHidden { get; set; }

    public void SetIsSelectedObjectCaptionHidden(bool value, bool applyImmediately)
    {
        IsSelectedObjectCaptionHidden = value;
        if (applyImmediately)
            PutCaptions();
    }

    /// <summary>The object whose name lies under a place of the screen, in pixels from its lower left corner.</summary>
    public SkyObject? CaptionClick(float x, float y)
    {
        foreach (var caption in _captions.Values)
            if (caption.SceneObject.Active && caption.Hit(new(x, y)))
                return caption.CaptionedObject;
        return null;
    }

    /// <summary>Whether a name is seen within a distance of a place, in pixels from the lower left corner.</summary>
    public bool Intersect(Vector2 pos, Vector2 radius)
    {
        foreach (var caption in _captions.Values)
            if (caption.Intersect(pos, radius))
                return true;
        return false;
    }

    /// <summary>
    /// Finds where no hour and no date may stand: all bright stars and planets, and the letters of the horizon,
    /// as <see cref="RoomOfChosen"/> gives the room of a name.
    /// </summary>
    public void FindRoomsOfMarks(List<(Vector2 Middle, Vector2 Half)> rooms)
    {
        rooms.Clear();
        _sides?.FindRooms(rooms);
        foreach (var light in _places.Lights)
            rooms.Add(((light.Place.Y * _up) - (light.Place.X * _across), new(light.Rim)));
    }

    /// <summary>Finds where no hour may stand: also all names that are seen.</summary>
    public void FindRoomsToLeaveFree(List<(Vector2 Middle, Vector2 Half)> rooms)
    {
        FindRoomsOfMarks(rooms);
        foreach (var name in _sorted)
            if (name.SceneObject.Active)
                rooms.Add(RoomAround(name));
    }

    /// <summary>The names that a great circle of the sky would cross.</summary>
    /// <param name="pole">Of the circle.</param>
    /// <param name="rooms">Takes the middle of each, in pixels from that of the screen, and half its length and height.</param>
    /// <returns>How many there are.</returns>
    public int NamesOn(Vector3D pole, IViewer viewer, Span<Vector4> rooms)
    {
        var seen = (Vector3)(QuaternionD.Conjugate(viewer.Rotation) * pole);
        var (across, scale, count) = (new Vector2(seen.X, seen.Y), _half.Y / (float)viewer.Tan, 0);
        foreach (var name in _sorted)
        {
            if (count == rooms.Length)
                break;
            if (!name.SceneObject.Active || name.Center.Z <= 0)
                continue;
            var (middle, half) = name.Room;
            var reach = (Math.Abs(Vector2.Dot(across, _across)) * half.X) + (Math.Abs(Vector2.Dot(across, _up)) * half.Y);
            if (Math.Abs(Vector2.Dot(across, middle) + (seen.Z * scale)) < reach + (across.Length() * SpaceAroundSelectedCaption * Utils.PixelScale(0)))
                rooms[count++] = new(middle, half.X * name.BaseAlpha, half.Y * name.BaseAlpha);
        }
        return count;
    }

    /// <summary>What one looks at: all on which the middle of the picture lies, then the other named objects, the nearest to it first.</summary>
    public IReadOnlyList<SkyObject> GetNearestCenterScreenObjects(int count) =>
        [.. InTheMiddle().Concat(_sorted.OrderBy(caption => caption.DistanceFromScreenCenter)
            .ThenBy(caption => caption.Rank).Select(caption => caption.CaptionedObject)).Distinct().Take(count)];

    public void UpdateColors()
    {
        foreach (var caption in _captions.Values)
            caption.RefreshColor();
    }

    private static (Vector2 Middle, Vector2 Half) RoomAround(SkyObjectCaption name)
    {
        var (middle, half) = name.Room;
        return (middle, half + new Vector2(SpaceAroundCaption * Utils.PixelScale(0)));
    }

    internal static long Hash(SkyObject obj) => Hash(obj.Type, obj.Id);
    private static long Hash(SkyObjectType type, int id) => ((long)id << KindBits) + (int)type;

    protected override void OnCreate()
    {
        (_objects, _settings, _timeData) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeManager>());
        (_reality, _infoProvider) = (ServiceInitializer.Instance<IRealityPlaneState>(), ServiceInitializer.Instance<ISkyObjectsInfoProvider>());
        if (_objects != null)
            _objects.ObjectsUpdated += OnObjectsUpdated;
        if (_reality != null)
            _reality.RealityChanged += OnRealityChanged;
        if (_settings != null)
        {
            _settings.TemporarilyDisableEffects.ValueChanged += RefreshSoon;
            _settings.ObjectCaptions.ValueChanged += RefreshSoon;
        }
        Accessibility.PreferredContentSizeChanged += OnTextSizeChanged;
    }

    protected override void OnStart()
    {
        _solarScript = SceneObject.FindAny<SolarScript>();
        _constellationsScript = SceneObject.FindAny<ConstellationsScript>();
        _starsScript = SceneObject.FindAny<NxProStarsScript>();
        _tools = SceneObject.FindAny<ToolsController>();
        _sides = SceneObject.FindAny<WorldSideLabels>();
        if (SceneObject.FindAny<SelectionScript>() is { } selection)
        {
            selection.CaptionClick = CaptionClick;
            selection.SelectionChanged += OnSelectionChanged;
            _selection = selection;
        }
        Styles.Instance.OnModeChanged += UpdateColors;
        UpdateColors();
    }

    protected override void OnDestroy()
    {
        if (_objects != null)
            _objects.ObjectsUpdated -= OnObjectsUpdated;
        if (_reality != null)
            _reality.RealityChanged -= OnRealityChanged;
        if (_settings != null)
        {
            _settings.TemporarilyDisableEffects.ValueChanged -= RefreshSoon;
            _settings.ObjectCaptions.ValueChanged -= RefreshSoon;
        }
        if (_selection != null)
            _selection.SelectionChanged -= OnSelectionChanged;
        Accessibility.PreferredContentSizeChanged -= OnTextSizeChanged;
        Styles.Instance.OnModeChanged -= UpdateColors;
    }

    protected override void OnLateUpdate()
    {
        if (SkyCoreBase.Viewer is not { IsResting: false } viewer || SkyCoreBase.Navigator is not { } navigator
            || _objects == null || _timeData == null || _settings == null)
            return;
        var angle = SkyCoreBase.AngleForCaptions;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)angle));
        (SkyObjectCaption.ZAngle, SkyObjectCaption.Axis) = (angle, new(sin, cos));
        (_up, _across, _half) = (new(sin, cos), new(-cos, sin), new Vector2(SkyScreen.Width, SkyScreen.Height) / 2);
        _usualOffset = (viewer.Scale + 1) * Utils.PixelScale(0) * 25;

        // Names that keep off the controls stand in a picture, and are gone in the next frame. So are those of a photo's sky.
        _isAtOnce = _isPictured != viewer.ScreenCapturing || HasPhotoEnded;
        _isPictured = viewer.ScreenCapturing;

        // The sky of a photo stands for less than a second, in which its planets come first.
        if (SkyScreen.IsUsed || _isAtOnce || _refreshTime < Clock.Real - 1)
        {
            _refreshTime = Clock.Real;
            RefreshInScreenList(viewer, navigator);
        }
        ChooseTone(viewer, navigator);
        _faintest = _starsScript != null && CountStars(_starsScript, float.PositiveInfinity, 0) is > 0 and var seen
            ? _starObjects[seen - 1].Object.Magnitude : 0;
        FollowObjects(viewer, navigator);
        PlaceNames(viewer, navigator);

        // In the picture of a photo all is chosen anew in each frame.
        if (!SkyScreen.IsUsed)
            _given = null;
        PutCaptions();
        RemoveUnwantedCaptions();
        EndForgottenCaption();
    }

    private void OnSelectionChanged(SkyObject? selected)
    {
        RefreshSoon();
        UpdateColors();
    }

    // A picture that is taken now shows the names of what is in it now, and whoever switches names sees it at once.
    private void RefreshSoon() => _refreshTime = double.NegativeInfinity;

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? changed) =>
        _areListsOld |= type is SkyObjectType.Star or SkyObjectType.DeepSpace or SkyObjectType.Constellation;

    private void OnRealityChanged(bool opened)
    {
        foreach (var caption in _captions.Values)
            caption.SetOutlineAndColor(opened);
    }

    private void OnTextSizeChanged() => UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);
}
