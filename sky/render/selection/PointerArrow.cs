using System.Numerics;
using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

/// <summary>Points from the edge of the screen to the chosen object when it isn't seen. A tap turns the view to it.</summary>
public sealed class PointerArrow : Control
{
    private const float FadeIn = 2;
    private const float FadeOut = 10;

    private IObjects? _objects;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private ISelection? _selection;
    private float _selfVisibility;

    /// <summary>Both set in the scene. The arrow points up at rest.</summary>
    public Sprite Arrow { get; set; } = null!;
    public Sprite Icon { get; set; } = null!;

    /// <summary>Margins from the screen's edges, in points.</summary>
    public Insets Border { get; set; }

    /// <summary>Takes the place of the usual placement: from a direction and the arrow's width to its lower left corner.</summary>
    public Func<Vector2, float, Vector2>? CalcPointerPosition { get; set; }

    /// <summary>Set while somebody else drives the opacity.</summary>
    public bool IsAnimating { get; set; }
    public bool IsVisible { get; set; }

    public static bool IsClockwise(float ax, float ay, float bx, float by) => (ax * by) - (ay * bx) < 0;

    public override void OnClick(Vector2 pos)
    {
        if (_selection?.SelectedObject is not { } obj || !IsVisible || SkyCoreBase.Viewer is not ISkyCamera { GyroScopeControlling: false } camera)
            return;
        var tag = ServiceInitializer.Instance<ISkyObjectsInfoProvider>().GetAnalyticsTag(obj);
        Analytics.LogEvent("Select", "Arrow", new Dictionary<string, string?> { ["Id"] = tag });
        camera.SetObserverCamera(obj, camera.Scale);
    }

    /// <summary>Hidden, it lets taps through to the sky.</summary>
    public override bool HitTest(Vector2 pos) => IsVisible && base.HitTest(pos);

    protected override void OnStart()
    {
        (_objects, _timeData) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ITimeData>());
        _infoState = ServiceInitializer.Instance<IInfoState>();
        Styles.Instance.OnModeChanged += Recolor;
        Recolor();
    }

    protected override void OnUpdate()
    {
        if (_selection == null && ServiceInitializer.Instance<ISelector>()?.Selection is { } found)
        {
            _selection = found;
            _selection.SelectionChanged += ShowKind;
            ShowKind(_selection.SelectedObject);
        }
        if (_selection == null || SkyCoreBase.Viewer is not { } viewer)
            return;

        IsVisible = false;
        if (_selection.SelectedObject is { } obj && _timeData != null && obj.IsPlaceKnown(_timeData))
        {
            if (_selection.UnselectWhenOffscreen || _infoState?.IsInfoMode == true)
                _selfVisibility = 0;
            else if (IsOffScreen(obj, viewer))
                IsVisible = true;
            else
                _selfVisibility = 0;
            if (IsVisible && SkyCoreBase.Navigator is { } navigator)
                Place(viewer.Rotation.Inverse() * obj.GetDirection(viewer, _timeData.Jd, navigator));
        }
        MathEx.GoTo(ref _selfVisibility, IsVisible ? 1 : 0, (IsVisible ? FadeIn : FadeOut) * Clock.Delta);
        if (!IsAnimating)
            Alpha = _selfVisibility;
    }

    protected override void OnDestroy()
    {
        if (_selection != null)
            _selection.SelectionChanged -= ShowKind;
        Styles.Instance.OnModeChanged -= Recolor;
    }

    private bool IsOffScreen(SkyObject obj, IViewer viewer)
    {
        var (place, depth) = _selection!.CalcObjectScreenPositionAndDepth(obj);
        var radius = viewer.PixelSize(obj, _timeData!.Jd) / 2;
        return depth <= 0 || Math.Abs(place.X) > radius + (Screen.Width / 2f) || Math.Abs(place.Y) >= radius + (Screen.Height / 2f);
    }

    private void Place(Vector3D direction)
    {
        var d = new Vector2((float)direction.X, (float)direction.Y);
        var (screen, toward) = (new Vector2(Screen.Width, Screen.Height) / PixelScale, d == Vector2.Zero ? -Vector2.UnitY : Vector2.Normalize(d));
        BorderMin = CalcPointerPosition?.Invoke(toward, DesignSize.X) ?? PointerPlace.AtEdge(d, screen, DesignSize, Margins());

        // Towards a point that lies outside whatever the screen's shape.
        var way = (screen / 2) + (screen.Length() / 2 * toward) - (BorderMin + (DesignSize / 2));
        Arrow.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.Atan2(way.X, way.Y));
    }

    private Insets Margins()
    {
        var safe = SafeZones.GetInterfaceSafeZoneInsets();
        var (left, right) = SafeZones.IsPortrait ? (0, 0) : (safe.Left, safe.Right);
        return new(Border.Left + (left / PixelScale), Border.Right + (right / PixelScale),
            Border.Top + (safe.Top / PixelScale), Border.Bottom + (safe.Bottom / PixelScale));
    }

    private void ShowKind(SkyObject? obj)
    {
        if (obj == null)
            return;
        (Icon.UvLeft, Icon.UvTop) = PointerPlace.IconCell(obj, _objects);
        Icon.UpdateMesh();
    }

    private void Recolor()
    {
        Arrow.ColorizeByTag(Styles.Instance.ColorByKey);
        Icon.ColorizeByTag(Styles.Instance.ColorByKey);
    }
}
