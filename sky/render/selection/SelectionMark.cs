using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Four ticks round the chosen object, slowly turning and pulsing. A shower's radiant has a ring that spreads as well.</summary>
public sealed class SelectionMark : Component
{
    private const float MarkLength = 30;
    private const float PulseFrom = 5;
    private const float PulseTo = 20;
    private const float RelativeOffset = 1.2f;
    private const float OffsetPeriod = 2;
    private const float RotationPeriod = 20;
    private const float RotationPeriodWithRing = 8;

    /// <summary>The moment at which it stands still for a picture.</summary>
    private const float FixedTime = 1.5f;
    private const float LongestStep = 0.025f;

    private static readonly PropertyId _axis = "_Axis";
    private static readonly PropertyId _offset = "_Offset";
    private static readonly PropertyId _length = "_Length";
    private static readonly PropertyId _alpha = "_Alpha";
    private static readonly PropertyId _markColor = "_Color";
    private static readonly PropertyId _namePlace = "_Name";
    private static readonly PropertyId _nameUp = "_NameUp";

    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private float _time;

    public MeshRenderer Mark { get; set; } = null!;
    public MeshRenderer Ring { get; set; } = null!;
    public float MarkAlpha { get; set; } = 1;

    /// <summary>No tick crosses the name of the object.</summary>
    /// <param name="middle">Pixels from the object.</param>
    /// <param name="half">Half the name's length and height, in pixels.</param>
    /// <param name="up">Along the height of its letters.</param>
    public void KeepFree(Vector2 middle, Vector2 half, Vector2 up)
    {
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[Mark, Ring])
        {
            renderer.Material?.Set(_namePlace, new Vector4(middle, half.X, half.Y));
            renderer.Material?.Set(_nameUp, new Vector4(up, 0, 0));
        }
    }

    public void SetMarkAlpha(float value, bool applyImmediately)
    {
        MarkAlpha = value;
        if (applyImmediately)
            Step(0);
    }

    protected override void OnCreate()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _timeData = ServiceInitializer.Instance<ITimeManager>();
        Mark.Enabled = Ring.Enabled = false;
        Styles.Instance.OnModeChanged += Recolor;
        if (_settings == null)
            return;
        _settings.TemporarilyDisableEffects.ValueChanged += ApplyNow;
    }

    protected override void OnStart() => Recolor();

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= Recolor;
        if (_settings == null)
            return;
        _settings.TemporarilyDisableEffects.ValueChanged -= ApplyNow;
    }

    // After the camera and the bodies have moved.
    protected override void OnLateUpdate() => Step(Math.Min(Clock.Delta, LongestStep));

    private void ApplyNow() => Step(0);

    private void Recolor()
    {
        var color = Styles.Instance.ColorByKey("selectionMarkColor");
        Mark.Material?.Set(_markColor, color);
        Ring.Material?.Set(_markColor, color);
    }

    private void Step(float delta)
    {
        var obj = SkyCoreBase.SelectedObject;
        if (obj == null || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator || _timeData == null)
        {
            (Mark.Enabled, Ring.Enabled, _time) = (false, false, 0);
            return;
        }

        // Nothing points to where a satellite with old elements isn't.
        (Mark.Enabled, Ring.Enabled) = (obj.IsPlaceKnown(_timeData), obj is Meteor);
        _time = _settings?.TemporarilyDisableEffects.Value == true ? FixedTime : _time + delta;

        // Anywhere along the line of sight will do, as long as the camera shows it.
        var jd = _timeData.Jd;
        var margin = 0.05 * viewer.FarMNear;
        var distance = Math.Clamp((obj.GetPosition(jd, navigator) - viewer.Position).Length, viewer.Near + margin, viewer.Far - margin);
        SceneObject.Position = viewer.AstroToScene(obj.GetDirection(viewer, jd, navigator) * distance, fixedCameraMode: true, ignoreViewerPosition: true);
        if (Ring.Enabled)
            Spread();
        else
            Pulse(viewer.PixelSize(obj, jd));
    }

    private void Spread()
    {
        const float Closing = 0.23333333f;
        var turn = Turn(RotationPeriodWithRing);
        var share = (_time / OffsetPeriod) - MathF.Floor(_time / OffsetPeriod);
        var spread = (share - Closing) / (1 - Closing);
        var apart = share > Closing ? spread : (Closing - share) / Closing;
        var length = MarkLength * Utils.PixelScale(0);
        Set(Mark, turn, length * float.Lerp(0.06f, 0.8f, apart), length, MarkAlpha);
        Set(Ring, turn, 0, length * Math.Clamp(spread, 0, 1), (1 - Math.Clamp(spread, 0, 1)) * MarkAlpha);
    }

    private void Pulse(float size)
    {
        var near = (0.5f * MathF.Sin(MathF.PI * _time)) + 0.5f;
        Set(Mark, Turn(RotationPeriod), (RelativeOffset * size) + (float.Lerp(PulseTo, PulseFrom, near) * Utils.PixelScale(0)),
            MarkLength * Utils.PixelScale(0), MarkAlpha);
    }

    private Vector4 Turn(float period)
    {
        var (sin, cos) = MathF.SinCos(2 * MathF.PI * _time / period);
        return new(sin, cos, 0, 0);
    }

    private static void Set(MeshRenderer renderer, Vector4 turn, float offset, float length, float alpha)
    {
        if (renderer.Material is not { } material)
            return;
        material.Set(_axis, turn);
        material.Set(_offset, offset);
        material.Set(_length, length);
        material.Set(_alpha, alpha);
    }
}
