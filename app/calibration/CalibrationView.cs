using System.Globalization;
using System.Numerics;
using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

/// <summary>A dial that turns with the machine, its heading, and how far the compass can be trusted.</summary>
/// <remarks>While it is shown the sensors turn the sky; afterwards they do what they did before.</remarks>
public class CalibrationView : Control, ICompassObserver
{
    private Control? _compass;
    private IGyroCompass? _gyroCompass;
    private OrvidSwitcher? _orvidSwitcher;
    private int? _lastAccuracy;
    private int? _lastHeading;
    private bool _prevCompassValue;
    private bool _init;
    private Vector2 _prevSize;

    public SpriteText? Angle { get; set; }
    public Control? CompassContent { get; set; }
    public Control? CompassRoot { get; set; }
    public Template? CompassTemplate { get; set; }
    public SpriteText? Description { get; set; }
    public SpriteText? SensorLabel { get; set; }
    public SpriteText? SensorValue { get; set; }
    public Control? DescriptionContent { get; set; }

    /// <summary>"270°". A hair to the west of north is written 360°.</summary>
    public static string FormatHeading(double degrees) =>
        (degrees < 0 ? Math.Abs(degrees + 180) + 180 : degrees).ToString("0", CultureInfo.InvariantCulture) + "°";

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        Init();
        LocationManager.Instance?.AttachCompassListener(this);
        if (_orvidSwitcher == null)
            return;
        _prevCompassValue = _orvidSwitcher.On;
        _orvidSwitcher.On = true;
    }

    public override void OnDisableImplOstrel()
    {
        base.OnDisableImplOstrel();
        if (!_init)
            return;
        StopObserving();
        if (_orvidSwitcher.IsAlive())
            _orvidSwitcher!.On = _prevCompassValue;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var room = Size(true);
        if (room == _prevSize || CompassContent == null || DescriptionContent == null || CompassRoot == null)
            return;
        _prevSize = room;

        // The dial is as wide as there is room; what is left above, between and below the two is shared out.
        const float Inset = InterfaceScript.ButtonStrip;
        var below = DescriptionContent.DesignSize.Y;
        var free = (room.Y - Inset - room.X - below) / 3;
        var height = free >= 0 ? room.X : room.Y - Inset - below;
        var top = Math.Max(free, 0);
        CompassContent.DesignSize = CompassContent.DesignSize with { Y = height };
        CompassContent.BorderMax = CompassContent.BorderMax with { Y = top };
        var side = Math.Max(0, height - CompassRoot.BorderMax.Y);
        CompassRoot.DesignSize = new(side);
        DescriptionContent.BorderMax = DescriptionContent.BorderMax with { Y = height + (2 * top) };
    }

    protected override void OnUpdate()
    {
        if (!_init)
            return;
        Alpha = 1;
        var heading = ServiceInitializer.Instance<ARGyroCompass>()?.Heading ?? 0;
        _compass?.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians((float)heading));
        if (_lastHeading != (int)Math.Round(heading * 10))
        {
            _lastHeading = (int)Math.Round(heading * 10);
            Angle?.Text = FormatHeading(heading);
        }

        ShowAccuracy(_gyroCompass?.Accuracy);
    }

    protected override void OnDestroy()
    {
        StopObserving();
        base.OnDestroy();
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        if (Angle == null && CompassRoot == null)
            CalibrationTemplates.AddParts(this);
        (_gyroCompass, _orvidSwitcher) = (ServiceInitializer.Instance<IGyroCompass>(), ServiceInitializer.Instance<OrvidSwitcher>());
        Description?.Text = Localization.Localize("CALIBRATION_DESCRIPTION");
        SensorLabel?.Text = Localization.Localize("CALIBRATION_LABEL") + " ";
        if (CompassRoot == null || CompassTemplate?.Create(CompassRoot.SceneObject) is not { } dial)
            return;
        dial.SetLayer(CompassRoot.SceneObject.Layer);
        UIUtils.ChangeStyleRecursively(dial, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _compass = dial.Get<Control>();
    }

    private void StopObserving()
    {
        if (LocationManager.HasInstance)
            LocationManager.Instance?.DetachCompassListener(this);
    }

    private void ShowAccuracy(int? accuracy)
    {
        if (accuracy == _lastAccuracy && accuracy != null)
            return;
        _lastAccuracy = accuracy;
        SensorLabel?.SetActive(accuracy != null);
        SensorValue?.SetActive(accuracy != null);
        if (SensorLabel is not { } label || SensorValue is not { } value || accuracy is not { } known)
            return;
        var name = known switch { 0 => "Unreliable", 1 => "Low", 2 => "Medium", 3 => "High", _ => "Undefined" };
        value.Text = Localization.Localize("CALIBRATION_ACCURACY_" + name.ToUpperInvariant());
        value.ColorTag = $"CalibrationAccuracy{name}Color";
        value.ColorizeByTag(Styles.Instance.ColorByKey);

        // Side by side, around the middle.
        label.BorderMax = label.BorderMax with { X = value.RealTextWidth };
        value.BorderMin = value.BorderMin with { X = label.RealTextWidth };
    }
}
