/*
 * Keeps eight labels on a ring of radius 1 that moves and turns with the navigator, and fades
 * those that would cover a caption. OnStart makes the labels as children, so Follow only has to
 * move the parent. Each late update calls Follow, then asks RoomOf where a label stands on the
 * screen and sends its opacity towards 0 or 1; FindRooms gives the same places to its caller.
 * _labels, _alphas and _worldSides share one index, the side.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>The eight compass directions, written along the horizon. They make room for the names of objects.</summary>
public sealed class WorldSideLabels : Component
{
    public const int Count = 8;

    // Points.
    private const float PointOffset = 12;
    private const float HalfHeight = 14;

    /// <summary>Labels that came or went in a second.</summary>
    private const float FadeSpeed = 2;

    /// <summary>
    /// Clockwise from north in steps of 45 degrees, the order in which Place counts. A name also
    /// ends the translation key, as in COMPASS_NE, and its length sets the width in RoomOf.
    /// </summary>
    private static readonly string[] _worldSides = ["N", "NE", "E", "SE", "S", "SW", "W", "NW"];
    private static readonly PropertyId _axisId = "_Axis", _angleId = "_Angle", _offsetId = "_Offset", _colorId = "_Color";

    private readonly List<UsualText> _labels = [];
    private readonly float[] _alphas = [.. _worldSides.Select(_ => 1f)];
    private CaptionsScript? _captionsScript;
    private ISkySettings? _settings;
    private IRealityPlaneState? _reality;
    private ITimeData? _timeData;
    private (float, float) _tone;

    /// <summary>Makes a label; set in the scene.</summary>
    public Template? LabelTemplate { get; set; }

    /// <summary>Of a direction on a horizon of radius 1; north is 0, east 2.</summary>
    public static Vector3 Place(int side)
    {
        // Side 1 is 45 degrees and gives about (0.71, 0, 0.71); side 2 gives (1, 0, 0), so x
        // points east and z north.
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Count);
        return new(sin, 0, cos);
    }

    /// <summary>Adds where they stand, also those that have made room for a name.</summary>
    /// <param name="rooms">Takes the middle of each, in pixels from that of the screen, and half its size.</param>
    public void FindRooms(List<(Vector2 Middle, Vector2 Half)> rooms)
    {
        if (_settings?.CardinalPoints.Value != true || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return;
        // RoomOf reads the labels' places in the scene, so the ring has to be moved first.
        Follow(viewer, navigator);
        for (var i = 0; i < _labels.Count; i++)
            if (RoomOf(i, viewer) is { } room)
                rooms.Add(room);
    }

    protected override void OnStart()
    {
        (_settings, _timeData, _reality) =
            (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeManager>(), ServiceInitializer.Instance<IRealityPlaneState>());
        _captionsScript = SceneObject.FindAny<CaptionsScript>();
        // Without a template no labels are made, and the loops over _labels do nothing.
        for (var i = 0; i < _worldSides.Length && LabelTemplate != null; i++)
        {
            var label = LabelTemplate.Create(SceneObject);
            (label.Name, label.LocalPosition) = (_worldSides[i], Place(i));
            _labels.Add(label.Get<UsualText>()!);
            _labels[i].SetText(Localization.Localize("COMPASS_" + _worldSides[i]));
        }
        Styles.Instance.OnModeChanged += UpdateColor;
        Accessibility.PreferredContentSizeChanged += UpdateFontSize;
        SkyScreen.Changed += UpdateOffset;
        if (_reality != null)
            _reality.RealityChanged += OnRealityChanged;
        if (_settings != null)
            _settings.CardinalPoints.ValueChanged += RefreshVisibility;
        // The events report only later changes, so the present state is applied once here.
        UpdateOffset();
        UpdateColor();
        RefreshVisibility();
    }

    protected override void OnDestroy()
    {
        // Takes back the subscriptions of OnStart, so that these sources no longer call into a
        // destroyed component.
        Styles.Instance.OnModeChanged -= UpdateColor;
        Accessibility.PreferredContentSizeChanged -= UpdateFontSize;
        SkyScreen.Changed -= UpdateOffset;
        if (_reality != null)
            _reality.RealityChanged -= OnRealityChanged;
        if (_settings != null)
            _settings.CardinalPoints.ValueChanged -= RefreshVisibility;
    }

    // After the names have found their places.
    protected override void OnLateUpdate()
    {
        if (_settings?.CardinalPoints.Value != true || _timeData == null || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return;
        // The tone is compared here, as no event that this class listens to tells of its change.
        if (_tone != SkyObjectCaption.GroundTone)
            UpdateColor();
        Follow(viewer, navigator);

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)SkyCoreBase.AngleForCaptions));
        // At 60 frames a second the step is 2 / 60, so a full fade takes half a second. With
        // effects disabled the step of 1 spans the whole range in a single frame.
        var step = _settings.TemporarilyDisableEffects.Value ? 1 : FadeSpeed * Clock.Delta;
        var corner = new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;
        for (var i = 0; i < _labels.Count; i++)
        {
            var material = _labels[i].Material!;
            material.Set(_axisId, new Vector4(sin, cos, 0, 0));
            material.Set(_angleId, new Vector4(sin, cos, 0, 0));

            // Rooms are counted from the middle of the screen, while Intersect gets them from the
            // corner. A label behind the camera has no room and keeps the target 1, as do all when
            // there is no CaptionsScript.
            var target = RoomOf(i, viewer) is var (middle, half) && _captionsScript?.Intersect(middle + corner, half) == true ? 0 : 1;
            if (!MathEx.GoTo(ref _alphas[i], target, step))
                _labels[i].SetAlpha(_alphas[i]);
        }
    }

    private void Follow(IViewer viewer, INavigator navigator)
    {
        var jd = _timeData!.Jd;
        SceneObject.Rotation = viewer.AstroToScene(navigator.LookRotation(jd), true);
        SceneObject.Position = viewer.AstroToScene(navigator.Position(jd), true, false);
    }

    /// <summary>None behind the camera.</summary>
    private (Vector2 Middle, Vector2 Half)? RoomOf(int side, IViewer viewer)
    {
        var point = MathEx.WorldToScreenCenteredPoint(_labels[side].SceneObject.Position, QuaternionD.Identity, viewer.Tan);
        if (point.Z <= 0)
            return null;
        var ((sin, cos), scale) = (MathF.SinCos(float.DegreesToRadians((float)SkyCoreBase.AngleForCaptions)), Utils.PixelScale(1));
        // At angle 0 the middle lies 7 + 12 = 19 points below the horizon point. Half the size of
        // NE is 2 * 14 by 14 points; a scale of 2 makes that 56 by 28 pixels.
        return ((Vector2)point - (new Vector2(sin, cos) * ((HalfHeight / 2) + PointOffset) * scale),
            new Vector2(_worldSides[side].Length, 1) * HalfHeight * scale);
    }

    private void UpdateOffset()
    {
        // The material takes a share of the shorter side: 12 points at a scale of 2 on 1000 pixels
        // give 0.024. A new screen size therefore needs a new value.
        foreach (var label in _labels)
            label.Material?.Set(_offsetId, PointOffset * Utils.PixelScale(1) / Math.Min(SkyScreen.Width, SkyScreen.Height));
    }

    private void UpdateFontSize()
    {
        // Each text starts again from its original size, so repeated changes don't add up.
        foreach (var label in _labels)
            label.UpdateFontSize();
    }

    private void UpdateColor()
    {
        _tone = SkyObjectCaption.GroundTone;
        var color = SkyObjectCaption.Toned(Styles.Instance.ColorByKey("worldSideLabelColor"), isBelow: true);
        foreach (var label in _labels)
        {
            label.Material?.Set(_colorId, color);
            label.Material?.Keyword("OUTLINE", _reality?.Opened ?? false);
        }
    }

    private void OnRealityChanged(bool opened) => UpdateColor();

    private void RefreshVisibility()
    {
        foreach (var label in _labels)
            label.SceneObject.Active = _settings?.CardinalPoints.Value ?? true;
    }
}
