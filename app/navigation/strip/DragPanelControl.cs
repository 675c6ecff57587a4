using System.Collections;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the hand pull a minimized panel: up to open it, down to close it. A tap opens it too.</summary>
public sealed class DragPanelControl : Control
{
    /// <summary>Points from its place within which a panel that is let go returns.</summary>
    public const float ReturnOffset = 60;

    /// <summary>Faster than this, in pixels a second, is a flick.</summary>
    public const float FlickPace = 600;

    private const float SnapSeconds = 0.5f;
    private const float MeetsAt = 0.75f;

    private Routine? _snap;
    private HandPace _pace;
    private bool _isHeld;

    /// <summary>Carries the minimized panel. Both set in the template.</summary>
    public Control Panel { get; set; } = null!;
    public MinimizedPanelTop MinimizedPanelTop { get; set; } = null!;

    private static NavigationManager? Navigation => ServiceInitializer.Instance<NavigationManager>();

    /// <summary>How far down the panel rests.</summary>
    private float Target => ParentHeight - MinimizeScenario.CalcTargetOnScreenHeight();
    private float ParentHeight => Panel.Parent!.Size(inPoints: true).Y;

    /// <summary>The way that a panel takes when it is let go.</summary>
    /// <param name="offset">How far down it stands, in points.</param>
    /// <param name="target">Where it rests.</param>
    /// <param name="pace">Of the hand, upwards, in pixels a second.</param>
    public static PanelRelease Decide(float offset, float target, float pace)
    {
        if (pace < -FlickPace)
            return offset > target ? PanelRelease.Close : PanelRelease.Return;
        if (pace > FlickPace)
            return offset > target ? PanelRelease.Return : PanelRelease.Open;
        if (MathF.Abs(offset - target) < ReturnOffset)
            return PanelRelease.Return;
        return offset < target ? PanelRelease.Open : PanelRelease.Close;
    }

    public override void OnLayout() => BorderMax = BorderMax with { Y = MinimizedPanelTop.BorderMax.Y };

    public override void OnBegin(Vector2 pos)
    {
        _pace.Begin();
        _isHeld = true;
        StopSnap();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        _pace.Move(deltaPos);
        if (Navigation is not { IsTransitInProgress: true })
            SetPanelOffset(Math.Clamp(Panel.BorderMax.Y - (deltaPos.Y / PixelScale), 0, ParentHeight));
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => LetGo(_pace.Or(deltaPos), deltaTime);

    /// <summary>Two fingers that leave at once send it nowhere: it goes where it is nearer to.</summary>
    public override void OnEnd()
    {
        if (_isHeld)
            LetGo(Vector2.Zero, 1);
    }

    public override void OnClick(Vector2 pos) => Navigation?.MaximizeTopPanel();

    protected override void OnCreate()
    {
        base.OnCreate();
        MinimizedPanelTop.CancelButtonClicked += Close;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        MinimizedPanelTop.CancelButtonClicked -= Close;
    }

    private static void LogClose(string source) => Analytics.LogEvent("MinimizedPanelTop", new Dictionary<string, string?> { ["Source"] = source });

    private void LetGo(Vector2 slide, float seconds)
    {
        _isHeld = false;
        if (Navigation is not { IsTransitInProgress: false } navigation)
            return;
        var pace = slide.Y / Math.Max(seconds, float.Epsilon);
        switch (Decide(Panel.BorderMax.Y, Target, pace))
        {
            case PanelRelease.Open:
                navigation.MaximizeTopPanel(slide);
                break;
            case PanelRelease.Close:
                LogClose("OnMove");
                navigation.BackToMainScreen(slide);
                break;
            default:
                StopSnap();
                _snap = Run(Snap(pace / PixelScale));
                break;
        }
    }

    private void Close()
    {
        StopSnap();
        LogClose("OnButton");
        Navigation?.BackToMainScreen();
    }

    private void StopSnap()
    {
        Stop(_snap);
        _snap = null;
    }

    private void SetPanelOffset(float offset) =>
        (Panel.BorderMin, Panel.BorderMax) = (Panel.BorderMin with { Y = -offset }, Panel.BorderMax with { Y = offset });

    /// <param name="pace">Of the hand, upwards, in points a second.</param>
    private IEnumerator Snap(float pace)
    {
        var (from, target, velocity) = (Panel.BorderMax.Y, Target, -pace);

        // It must not swing far beyond its place.
        if (MathF.Abs(Way(MeetsAt)) > MathF.Abs(target - from))
            velocity = (1 - CubicHermite.H01(MeetsAt)) * (target - from) / (CubicHermite.H10(MeetsAt) * SnapSeconds);
        for (var seconds = 0f; seconds < SnapSeconds; seconds += Clock.Delta)
        {
            // Whatever moves the panel now knows better.
            if (Navigation is { IsTransitInProgress: true })
                yield break;
            SetPanelOffset(from + Way(seconds / SnapSeconds));
            yield return null;
        }

        SetPanelOffset(Target);

        float Way(float share) => (CubicHermite.H01(share) * (target - from)) + (CubicHermite.H10(share) * velocity * SnapSeconds);
    }
}
