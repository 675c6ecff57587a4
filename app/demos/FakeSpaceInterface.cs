/*
 * Drives a space view with its own TimeManager instead of the sky's clock. Three buttons step a
 * signed speed index up, down or to zero, and SetSpeed turns it into the rate of that clock. Each
 * update advances the clock and writes the date, then tries to build the view until the sky viewer
 * and the object service both exist. The view shares the same TimeManager, so the buttons act on
 * it without further wiring.
 */
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The small solar system alone, with a clock of its own that runs up to ten years a second either way.</summary>
public sealed class FakeSpaceInterface : BaseInterface
{
    /// <summary>
    /// Must stay the last index of _speeds: the table has entries 0 to 10, and SetSpeed indexes it
    /// with up to this value.
    /// </summary>
    private const int Fastest = 10;

    // Points.
    private const float ButtonWidth = 88;
    private const float ButtonHeight = 40;
    private const float Gap = 8;

    /// <summary>Multiples of the real speed.</summary>
    private static readonly double[] _speeds = [0, 1, 10, 60, 600, 3600, 86400, 604800, 2592000, 31536000, 315360000];

    private readonly TimeManager _time = new();
    private SpaceViewControl? _view;
    /// <summary>
    /// Signed index into _speeds: the size picks the entry, the sign the direction of time.
    /// </summary>
    private int _speed;

    // Set in the scene.
    public string CometName { get; set; } = "2P/Encke";
    public SpriteText? Date { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        AddButton("Prev", -1, () => SetSpeed(_speed - 1));
        AddButton("Pause", 0, () => SetSpeed(0));
        AddButton("Next", 1, () => SetSpeed(_speed + 1));
        (_time.NowMode, _time.JdSpeed) = (false, 0);
        RefreshColors();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _time.Update(Clock.Delta);
        Date?.Text = AstroDateFormatter.FormatDate(new(_time.Jd, AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Long);
        // Once the view exists this returns at once; before that it tries again every frame. Clock
        // and date stand above it, so they run even while the sky is not ready.
        if (_view != null || SkyCoreBase.Viewer is not SkyViewer sky || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return;
        sky.CamerasActive = false;
        SkyCoreBase.GetAngleForCaptions = () => 0;
        _view = TemplateParts.Create<SpaceViewControl>("Templates/Space/View", SceneObject);
        _view!.TimeData = _time;
        _view.SelectedObject = objects.SkyObjects<SolarObject>(SkyObjectType.Comet).FirstOrDefault(it => it.Name == CometName);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The delegate is static and would outlive this component, so it is taken back here.
        SkyCoreBase.GetAngleForCaptions = null;
    }

    private void SetSpeed(int speed)
    {
        _speed = Math.Clamp(speed, -Fastest, Fastest);
        // For example, index -3 gives 60 * -1, sixty times NowSpeed backwards. Index 0 gives 0,
        // which is the pause.
        _time.JdSpeed = _time.NowSpeed * _speeds[Math.Abs(_speed)] * Math.Sign(_speed);
    }

    private void AddButton(string title, int place, Action click)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", SceneObject, it =>
            (it.Anchor, it.DesignSize, it.BorderMin) = ([CENTER, MIN_SIDE], new(ButtonWidth, ButtonHeight), new(2 * place * (ButtonWidth + Gap), 16)))!;
        button.SceneObject.LocalPosition = new(0, 0, -1);
        button.SetTitle(title);
        button.OnButtonClick = _ => click();
    }
}
