using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Flies to the body that is chosen and shows it in the chosen mode. Drag and wheel move over its ground.</summary>
/// <remarks>Whoever looks at one body alone turns the camera himself: the sky's own hands rest as long as all else is faded.</remarks>
internal sealed partial class GlobesView : Control
{
    private const float Margin = 8, FlightSeconds = 2, WheelStep = 1.25f, SmallestPixels = 200, LargestPixels = 16384;

    // All six stand side by side in a window of 500 points.
    private const float ModeButtonWidth = 72;

    /// <summary>With the moment at which its inside opens towards the Earth, and its first size by the longer side of the window.</summary>
    private static readonly (string Name, int Id, double Jd, float Size)[] _bodies =
    [
        ("Moon", 31, 2461251.1, 0.8f), ("Mars", 4, 2461456.015, 0.5f), ("Venus", 2, 2461530, 0.5f), ("Mercury", 1, 2461068, 0.5f),
        ("Jupiter", 5, 2461447.27, 0.5f), ("Saturn", 6, 2461697.342, 0.35f), ("Sun", 0, 2461058.6, 0.5f),
    ];

    private static readonly (string Title, string? Name)[] _modes = [("Plain", null), ("Names", "Atlas"), ("Inside", "Interior"), ("Craft", "Missions")];

    // Of the full Moon the seas of the north are seen first.
    private static readonly Vector2 _firstPlace = new(0, 0.25f);

    private readonly AnimatedFloat _flight = new();
    private ChoiceRow _bodyRow = null!, _modeRow = null!;
    private Sprite _surface = null!;
    private ISkyCore _core = null!;
    private IInfoState _info = null!;
    private SkyViewer _viewer = null!;
    private SolarScript _solar = null!;
    private SolarObject? _body;

    /// <summary>What is flown to: the body, or a craft at it.</summary>
    private SolarObject? _target;
    private QuaternionD _startRotation;
    private float _startScale;
    private bool _isNear;
    private Func<bool>? _hasEffects;

    /// <summary>What stands in the middle of the window, in radii of the body from the middle of its disc.</summary>
    private Vector2 _place;

    /// <summary>Diameter of the body on the screen.</summary>
    public float Pixels { get; set; }

    /// <summary>On its way to the chosen body.</summary>
    public bool IsFlying => _info.IsAnimating;

    public int Mode { get; private set; }

    public override bool IsScrollable => true;

    public void ShowBody(int index)
    {
        var (_, id, jd, size) = _bodies[index];
        _bodyRow.Choose(index);
        if (ServiceInitializer.Require<IObjects>().SkyObject<SolarObject>(SkyObjectType.Planet, id) is not { } body || body == _target)
            return;
        if (body != _body)
        {
            // Only the body that is named changes its mode.
            (_info.SkyObject, _info.IsAnimating) = (_body, false);
            _solar.InfoModeChanged(null);
        }
        SetClock(body, jd);
        (Pixels, _place) = (size * Math.Max(SkyScreen.Width, SkyScreen.Height), index == 0 ? _firstPlace : default);
        FlyTo(body);
    }

    public void ShowMode(int index)
    {
        Mode = index;
        _modeRow.Choose(index);
        if (_target != _body)
            FlyTo(_body!);
        else
            _solar.InfoModeChanged(_modes[index].Name);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (IsFlying)
            return;
        _place -= deltaPos * 2 / Pixels;
        _place /= Math.Max(1, _place.Length());
    }

    public override void OnWheel(float wheel) => Pixels = Math.Clamp(Pixels * MathF.Pow(WheelStep, wheel), SmallestPixels, LargestPixels);

    public override void OnLayout()
    {
        _bodyRow.DesignSize = new(0, _bodyRow.Height);
        _modeRow.DesignSize = new(0, _modeRow.Height);
        _modeRow.BorderMax = new(0, _bodyRow.Height + (2 * Margin));
        _craftRow.BorderMax = new(0, _bodyRow.Height + _modeRow.Height + (3 * Margin));
        _surface.DesignSize = new(0, _craftRow.BorderMax.Y + (_craftRow.IsRunning ? _craftRow.Height + Margin : 0));
    }

    protected override void OnCreate()
    {
        base.OnCreate();

        // In a narrow window the Moon reaches up to the buttons.
        _surface = SceneObject.AddFilling<Sprite>("surface", surface =>
        {
            surface.ShowPlain();
            (surface.Anchor, surface.ColorTag) = ([BOTH_SIDE, MAX_SIDE], "PanelColor");
        });
        _bodyRow = AddRow("bodies");
        _modeRow = AddRow("modes");
        _modeRow.ButtonWidth = ModeButtonWidth;
        _craftRow = AddRow("craft");
    }

    protected override void OnStart()
    {
        (_core, _info) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<IInfoState>());
        (_viewer, _solar) = ((SkyViewer)SkyCoreBase.Viewer!, SceneObject.FindAny<SolarScript>()!);
        for (var i = 0; i < _bodies.Length; i++)
        {
            var index = i;
            _bodyRow.Add(_bodies[i].Name, () => ShowBody(index));
        }
        for (var i = 0; i < _modes.Length; i++)
        {
            var index = i;
            _modeRow.Add(_modes[i].Title, () => ShowMode(index));
        }
        _modeRow.Add("- 1 h", () => MoveClock(-1));
        _modeRow.Add("+ 1 h", () => MoveClock(1));
        PrepareCraft();

        // Names are read on the ground as it is: the light of the whole picture would veil both.
        (_hasEffects, VisualState.SupportSunEffect) = (VisualState.SupportSunEffect, null);
        (_info.Fade, _info.IsInfoMode, InfoState.SurfaceFade, InfoState.StarFade) = (0, true, 0, 0.5f);
        ShowBody(0);
        ShowMode(1);
    }

    protected override void OnUpdate()
    {
        if (_target == null)
            return;
        var jd = _core.TimeProvider.Jd;
        var toBody = _target.GetPosition(jd, _core.Navigator) - _viewer.Position;
        var share = _viewer.SurfaceRadius(_target, jd) / toBody.Length;
        var (rotation, scale) = (Look(toBody.Normalized, share, jd), SkyViewer.ScaleByFov((float)double.RadiansToDegrees(
            2 * Math.Atan(share * Math.Max(SkyScreen.Width, SkyScreen.Height) / Pixels))));
        if (_flight.Processing)
        {
            var way = _info.FlyProgress = _flight.Update(Clock.Delta);
            (rotation, scale) = _isNear ? Approach(rotation, scale, way) : CrossOver(rotation, scale, way);
        }
        (_viewer.Rotation, _viewer.Scale) = (rotation, scale);
    }

    protected override void OnDestroy()
    {
        _info?.Reset();
        _core?.LocationProvider.GiveBack();
        ForgetCraft();
        (InfoState.SurfaceFade, InfoState.StarFade, VisualState.SupportSunEffect) = (1, 1, _hasEffects);
    }

    private ChoiceRow AddRow(string name) =>
        SceneObject.AddFilling<ChoiceRow>(name, row => (row.Anchor, row.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, Margin)));

    private void MoveClock(int hours) => SetClock(_body!, _core.TimeProvider.Jd + (hours / 24.0));

    /// <summary>The view is always level: the sky moves to where the body stands half way up, with its north on top.</summary>
    private void SetClock(SolarObject body, double jd)
    {
        _core.TimeProvider.Jd = jd;
        _core.TimeProvider.Stop();
        if (ServiceInitializer.Require<IObjects>().Earth is not { } earth)
            return;
        var toBody = (body.GetPosition(jd, Vector3D.Zero) - earth.GetPosition(jd, Vector3D.Zero)).Normalized;
        var north = body.LocalRotation(jd) * Vector3D.Up;
        var zenith = toBody + (north - (toBody * Vector3D.Dot(north, toBody))).Normalized;
        MathEx.DecartToLonLatRad(earth.LocalRotation(jd).Inverse() * zenith.Normalized, out var longitude, out var latitude);
        _core.LocationProvider.Borrow(new(double.RadiansToDegrees(latitude), double.RadiansToDegrees(longitude), 0));
    }

    private void FlyTo(SolarObject target)
    {
        (_info.PrevSkyObject, _info.SkyObject, _info.FlyProgress, _info.IsAnimating) = (_target, target, 0, true);
        _isNear = Home(target) == Home(_target);
        (_target, _startRotation, _startScale) = (target, _viewer.Rotation, _viewer.Scale);
        _body = Home(target);
        _flight.OnFinish = new(Arrive);
        _flight.StartAnimation(1, 0, Curve.NonLinear, FlightSeconds);
    }

    private void Arrive()
    {
        (_info.FlyProgress, _info.IsAnimating) = (1, false);
        if (_target == _body)
            ShowMode(Mode);
    }

    private SolarObject? Home(SolarObject? target) => target is MissionSolarObject ? target.Parent(_core.TimeProvider.Jd) : target;

    /// <summary>Away from the one body, over to the other, and down to it.</summary>
    private (QuaternionD Rotation, float Scale) CrossOver(QuaternionD rotation, float scale, float way)
    {
        var height = (2 * way) - 1;
        return (QuaternionD.Slerp(_startRotation, rotation, Math.Clamp((2 * way) - 0.5f, 0, 1)), height * height * (way < 0.5f ? _startScale : scale));
    }

    /// <summary>Between a body and its craft: what is flown to moves evenly over the screen, whatever the zoom.</summary>
    private (QuaternionD Rotation, float Scale) Approach(QuaternionD rotation, float scale, float way)
    {
        var now = float.Lerp(_startScale, scale, way);
        var (field, start, end) = (Field(now), Field(_startScale), Field(scale));
        return (QuaternionD.Slerp(_startRotation, rotation, end < start ? 1 - (field / start * (1 - way)) : field / end * way), now);

        static double Field(float scale) => Math.Tan(double.DegreesToRadians(SkyViewer.FovByScale(scale) / 2));
    }

    private QuaternionD Look(Vector3D direction, double share, double jd) =>
        QuaternionD.LookRotation(direction, _core.Navigator.Up(jd))
            * QuaternionD.AngleAxis(Math.Atan(_place.X * share), Vector3D.Up) * QuaternionD.AngleAxis(-Math.Atan(_place.Y * share), Vector3D.Right);
}
