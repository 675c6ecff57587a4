using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Holds the chosen object, finds what a tap meant, and tells everyone of each change.</summary>
[Order(-300)]
public sealed partial class SelectionScript : Component, ISelection
{
    private const int SpaceStation = 25544;
    private const int SecondStation = 37820;

    private IObjects? _objects;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private SearchSelectionObject? _selected;

    public event Action<SkyObject?>? SelectionChanged;

    public NxProStarsScript? StarsScript { get; set; }
    public ConstellationsScript? ConstellationsScript { get; set; }
    public SatellitesScript? SatellitesScript { get; set; }
    public SelectionMark? SelectionMark { get; set; }

    /// <summary>The object whose name lies under a place of the screen.</summary>
    public Func<float, float, SkyObject?>? CaptionClick { get; set; }
    public Action<SkyObject>? OnSelectedCaptionClick { get; set; }

    public SkyObjectType SelectedObjectType => SelectedObject?.Type ?? SkyObjectType.None;
    public int SelectedId => SelectedObject?.Id ?? 0;

    /// <summary>An arrow points to what has left the screen.</summary>
    public bool UnselectWhenOffscreen => false;

    public float MarkAlpha
    {
        get => SelectionMark?.MarkAlpha ?? 1;
        set => SelectionMark?.SetMarkAlpha(value, false);
    }

    public SkyObject? SelectedObject
    {
        get => _selected?.Obj;
        set
        {
            if (value != null)
            {
                SetSelectedObject(new(value, 0, 0));
                return;
            }
            HidePath(SelectedObject);
            _selected = null;
            SelectionChanged?.Invoke(null);
        }
    }

    public void SetMarkAlpha(float value, bool applyImmediately) => SelectionMark?.SetMarkAlpha(value, applyImmediately);

    /// <summary>Pixels from the lower left corner.</summary>
    public void OnClick(float x, float y)
    {
        if (SkyCoreBase.Viewer == null)
            return;
        var found = ObjectCaptionByScreenPosition(x, y);
        if (found != null && SelectedObject is { } selected && found.IsEqualTo(selected))
        {
            OnSelectedCaptionClick?.Invoke(selected);
            Log.Info("Selected caption click");
            return;
        }
        found ??= ObjectByScreenPosition(x, y);
        SetSelectedObject(found == null ? null : new(found, 0, 0));
    }

    public void SetSelectedObject(SearchSelectionObject? candidate)
    {
        // An update of the catalogue may have put another instance in its place, which has a path of its own.
        var isNew = candidate != null && !SkyObject.AreObjectsEqual(_selected?.Obj, candidate.Obj);
        var hasOtherPath = SelectedObject != candidate?.Obj;
        if (hasOtherPath)
            HidePath(SelectedObject);
        _selected = candidate;
        if (isNew)
            Announce(candidate!.Obj);
        if (hasOtherPath)
            ShowTrajectoryForSelected();
        if (isNew && candidate!.Obj is Satellite satellite)
            SatellitesScript?.AddSatellite(satellite);
        SelectionChanged?.Invoke(candidate?.Obj);
    }

    public SkyObject? ObjectCaptionByScreenPosition(float x, float y) => CaptionClick?.Invoke(x, y);
    public SkyObject? ObjectByScreenPosition(float x, float y) => ObjectByScreenPosition(x, y, 1);

    public (Vector3 Position, float Depth) CalcObjectScreenPositionAndDepth(SkyObject obj)
    {
        if (SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator || _timeData == null)
            return default;
        var place = MathEx.WorldToScreenCenteredPoint(obj.GetDirection(viewer, _timeData.Jd, navigator), viewer.Rotation, viewer.Tan);
        var depth = place.Z > 0 ? (float)Vector3D.SqrDistance(obj.GetPosition(_timeData.Jd, navigator), viewer.Position) : 0;
        return ((Vector3)place, depth);
    }

    /// <summary>Which sound an object makes when it is chosen.</summary>
    public static string GetSoundCategory(SkyObject obj) => obj.Type switch
    {
        SkyObjectType.Planet => "Planets",
        SkyObjectType.Constellation => "Constellations",
        SkyObjectType.DeepSpace => "DSO",
        SkyObjectType.Satellite or SkyObjectType.Mission => obj.Id switch { SpaceStation => "ISS", SecondStation => "Tiangong", _ => "Satellites" },
        SkyObjectType.Star or SkyObjectType.MeteorShower or SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet => "Stars",
        _ => "",
    };

    protected override void OnCreate()
    {
        _objects = ServiceInitializer.Instance<IObjects>();
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _timeData = ServiceInitializer.Instance<ITimeManager>();
        _infoState = ServiceInitializer.Instance<IInfoState>();
        if (ServiceInitializer.Instance<ISelector>() is { } selector)
            selector.Selection = this;
        SkyCoreBase.GetSelectedObject += GetSelected;
        StarsScript ??= SceneObject.FindAny<NxProStarsScript>();
        ConstellationsScript ??= SceneObject.FindAny<ConstellationsScript>();
        SatellitesScript ??= SceneObject.FindAny<SatellitesScript>();
        FollowPathSettings();
    }

    protected override void OnDestroy()
    {
        SkyCoreBase.GetSelectedObject -= GetSelected;
        ForgetPathSettings();
    }

    private SkyObject? GetSelected() => SelectedObject;

    private static void Announce(SkyObject obj)
    {
        var tag = ServiceInitializer.Instance<ISkyObjectsInfoProvider>().GetAnalyticsTag(obj);
        Analytics.LogEvent("Select", "Object", new Dictionary<string, string?> { ["Id"] = tag });
        if (!string.IsNullOrEmpty(tag))
            CrashReporterHelper.SetCustomKey("selectedObject", tag);
        Log.Info($"SelectObject: {tag} type: {(int)obj.Type} id: {obj.Id}");
        ServiceInitializer.Instance<IAudio>()?.PlayOneOfCategory(GetSoundCategory(obj));
    }
}
