using System.Collections;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Plays transitions between two screens: waits until both are laid out, lends pictures, and drives the scenario from 0 to 1.</summary>
/// <remarks>A new window size ends a transition at once. So does a step that throws: whatever was due then is done, and nothing is left showing.</remarks>
public sealed class AnimationController : Control
{
    private readonly AnimatedFloat _animated = new();
    private AnimationScenario? _scenario;
    private Control? _from;
    private Control? _to;
    private Vector2 _prevSize;
    private Vector2 _preparedSize;
    private bool _isForPortrait;
    private bool _recalcFinishUpdate;
    private bool _hasFailed;
    private float _progress;

    public delegate void CompletionEventHandler(Control? from, Control? to);

    /// <summary>Both sides are laid out and pictured.</summary>
    public event CompletionEventHandler? AnimationStarted;

    /// <summary>The new side stands in its place. The next transition may begin in an answer to this.</summary>
    public event CompletionEventHandler? AnimationFinished;

    /// <summary>Lent to the scenarios; at least three. Both set in the scene.</summary>
    public IReadOnlyList<Sprite> PlaceholderSprites { get; set; } = [];

    /// <summary>The one that stayed when all was over: that of a minimized panel.</summary>
    public Sprite? LeftPicture => MinimizeScenario.GetMinimizedPanelSpriteIndex(PlaceholderSprites) is { } index ? PlaceholderSprites[index] : null;

    /// <summary>Pictures panels away from all others.</summary>
    public PanelCamera PanelCamera { get; set; } = null!;

    /// <summary>The new side is seen in its place, but only its picture: touches have to wait for the live one.</summary>
    public bool IsAboutToFinish => _to != null && _scenario is { } scenario && _progress >= scenario.Arrival;

    /// <summary>Returns at once. Not before the end of the transition that runs.</summary>
    public void Play(Control? from, Control? to, AnimationScenario scenario)
    {
        _from = from;
        _to = to;
        _scenario = scenario;
        _recalcFinishUpdate = false;
        _hasFailed = false;
        _preparedSize = Size(inPoints: true);
        _progress = 0;
        Try(() => scenario.UpdateInitialState(from, to));
        from?.SetActive(true);
        to?.SetActive(true);
        Run(StartWhenLaidOut());
    }

    /// <summary>
    /// Call it when a panel has got its content, which may be on its way in or minimized: at the end of the next frame another picture of it is taken.
    /// </summary>
    public void RenewPicture(Control to)
    {
        if (_to == to && _animated.Processing)
            Run(Steps(_scenario));
        else if (AnimationScenarioHelper.GetMinimizedPanelPlaceholder(LeftPicture) is { } strip && strip.ActualPanel == to)
            strip.RenewSoon();

        IEnumerator Steps(AnimationScenario? scenario)
        {
            // The content is enough for this one.
            yield return null;
            yield return Wait.EndOfFrame;
            if (_scenario == scenario && _animated.Processing)
                Try(() => scenario!.RenewPicture(to));
        }
    }

    protected override void OnUpdate()
    {
        var now = Size(inPoints: true);
        var hasNewSize = (now - _prevSize).LengthSquared() >= 1e-10f;
        _prevSize = now;
        if (!_animated.Processing || _scenario is not { } scenario)
            return;
        if (hasNewSize)
        {
            EndEarly();
            return;
        }

        // The window has another shape already, and the controls get their new sizes in this frame.
        if (_isForPortrait != Device.IsPortrait)
            return;
        var progress = _animated.Update(Clock.Delta);
        if (_scenario != scenario || !_animated.Processing)
            return;
        _progress = progress;
        try
        {
            scenario.Update(progress);
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        HideLeftPictures(null);
        _scenario?.Abandon();
        _scenario = null;
    }

    // In the frame after the request all have had a full layout, and at its end the pictures can be taken.
    private IEnumerator StartWhenLaidOut()
    {
        yield return null;
        yield return Wait.EndOfFrame;
        Start();
    }

    private void Start()
    {
        if (_scenario is not { } scenario)
            return;
        var (from, to) = (_from, _to);
        AnimationStarted?.Invoke(from, to);
        scenario.CustomFromCapture ??= PanelCamera.Capture;
        scenario.CustomToCapture ??= PanelCamera.Capture;
        scenario.PlaceholderSprites = PlaceholderSprites;

        // Halves that a narrow window doesn't have may be there by now.
        if (Size(inPoints: true) != _preparedSize)
            Try(() => scenario.PrepareAnimationParams(from, to));
        _isForPortrait = Device.IsPortrait;
        Try(() => scenario.UpdateRightBeforeAnimation(from, to));
        from?.SetActive(false);
        Try(() => scenario.Update(0));
        _animated.OnFinish = Finish;
        _animated.StartAnimation(1, 0, scenario.Curve, _hasFailed ? 0 : scenario.Time);
    }

    private void EndEarly()
    {
        _recalcFinishUpdate = true;
        _animated.StopAnimation();
    }

    private void Finish()
    {
        var (from, to, scenario) = (_from, _to, _scenario!);
        Try(() => scenario.UpdateRightAfterAnimation(from, to, _recalcFinishUpdate || _hasFailed));
        HideLeftPictures(scenario.RemainingSprite);
        if (_hasFailed && scenario.RemainingSprite == null && to != null)
            (to.BorderMin, to.BorderMax) = (Vector2.Zero, Vector2.Zero);
        (_from, _to, _scenario) = (null, null, null);
        to?.Layout(to.Parent);
        AnimationFinished?.Invoke(from, to);
    }

    /// <summary>A picture that stayed would be taken for a minimized panel.</summary>
    private void HideLeftPictures(Sprite? remaining)
    {
        foreach (var sprite in PlaceholderSprites)
        {
            if (sprite == remaining || !sprite.SceneObject.Active)
                continue;
            var texture = sprite.OptionalTexture;
            foreach (var other in PlaceholderSprites)
                if (other != remaining && other.OptionalTexture == texture)
                    other.OptionalTexture = null;
            if (texture != remaining?.OptionalTexture)
                AnimationScenario.FreeTex(texture);
            sprite.SceneObject.Active = false;
        }
    }

    private void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    // The first failure says it all; what follows from it need not be told.
    private void Fail(Exception e)
    {
        if (_hasFailed)
            return;
        _hasFailed = true;
        Log.Error($"The transition {_scenario?.GetType().Name} fails and ends here: {e}");
        CrashReporterHelper.LogException(e);
        if (_animated.Processing)
            EndEarly();
    }
}
