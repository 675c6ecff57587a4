/*
 * Takes a notice through three stages, each with its own animation: fading in, waiting and fading
 * out. Show starts the first, and OnFinish leads from each to the next until End clears the state
 * and runs the callbacks. OnUpdate advances one animation at a time, so Hide and Refresh stop the
 * others before they start a stage out of turn.
 */
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A short text that comes, stays as long as it takes to read it, and goes.</summary>
public class InfoNotice : Control
{
    /// <summary>Characters a second. A sign of the East Asian scripts says as much as two letters.</summary>
    public const float ReadingSpeed = 23;

    /// <summary>Seconds.</summary>
    public const float MinVisibleTime = 2;

    private readonly AnimatedFloat _showAnimation = new();
    private readonly AnimatedFloat _waitAnimation = new();
    private readonly AnimatedFloat _hideAnimation = new();
    private float _alertVisibleTime = MinVisibleTime;
    private bool _needLayout;
    private Action? _completion;

    public SpriteText TextMessage { get; set; } = null!;

    /// <summary>Seconds.</summary>
    public float AlphaAnimationTime { get; set; } = 1;

    /// <summary>Beyond those that reading takes.</summary>
    public float SecondsToFind { get; set; }

    /// <summary>Gap to what it belongs to, in points.</summary>
    public float SourceBorder { get; set; }

    /// <summary>Of the text, in points.</summary>
    public Vector2 MinSize { get; set; } = new(200, 30);
    public Vector2 MaxSize { get; set; } = new(300, 200);
    public InfoNoticeType InfoNoticeType { get; set; }

    /// <summary>From its first moment to its last.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>It has gone; comes after the completion.</summary>
    public Action? NoticeHidden { get; set; }

    public string Message
    {
        get => TextMessage.Text;
        set
        {
            (TextMessage.Text, _needLayout) = (value, true);
            // Fits the size at once: InfoNoticeController.Create places the notice by its
            // DesignSize right after setting the text.
            OnLayout();
        }
    }

    /// <summary>
    /// The visible time is worked out here, so the text and SecondsToFind must be set before Show.
    /// 92 Latin letters get 92 / 23 = 4 seconds; up to 46 letters the minimum of 2 holds.
    /// SecondsToFind is added to either.
    /// </summary>
    public void Init()
    {
        SceneObject.Active = false;
        Alpha = 0;
        (_alertVisibleTime, _needLayout) = (Math.Max(Letters(TextMessage.Text) / ReadingSpeed, MinVisibleTime) + SecondsToFind, true);
    }

    public void Show(Action? completion)
    {
        IsShowing = true;
        Init();
        _completion = completion;
        SetActive(true);
        FadeIn();
    }

    public void Hide(bool immediately) => Hide(_completion, immediately);

    /// <summary>
    /// The completion given here replaces the one from Show. At Alpha 0 nothing happens and no
    /// completion comes.
    /// </summary>
    public void Hide(Action? completion, bool immediately)
    {
        if (Alpha == 0)
            return;
        Stop(_showAnimation);
        Stop(_waitAnimation);
        _hideAnimation.OnFinish = () => End(completion);
        _hideAnimation.StartAnimation(0, Alpha, Curve.Linear, immediately ? 0 : AlphaAnimationTime);
    }

    /// <summary>Without fading, which needs a place on the screen.</summary>
    public void End() => End(_completion);

    /// <summary>It stays as if it had just come.</summary>
    public void Refresh()
    {
        // The whole waiting time still lies ahead, so there is nothing to prolong.
        if (_showAnimation.Processing)
            return;
        if (_hideAnimation.Processing)
        {
            Stop(_hideAnimation);
            Stop(_waitAnimation);
            FadeIn();
        }
        else if (_waitAnimation.Processing)
        {
            Wait();
        }
    }

    /// <summary>
    /// Only a notice that hangs from the upper edge counts; one that the controller has moved to
    /// the lower edge gives 0.
    /// </summary>
    public float GetDisplayArea() => Anchor[1] == AnchorRule.MAX_SIDE ? BorderMax.Y + DesignSize.Y : 0;

    public override void OnLayout()
    {
        base.OnLayout();
        if (_needLayout)
        {
            _needLayout = false;
            Fit();
        }

        if (InfoNoticeType != InfoNoticeType.MainScreen)
            return;
        // Clears the parent or the safe zone, whichever reaches further down. With a border of 8,
        // an inset of 30 points and a parent 40 points high this gives 48; without a parent, 38.
        var top = Math.Max((Parent?.DesignSize.Y ?? 0) + SourceBorder, SourceBorder + (SafeZones.GetInterfaceSafeZoneInsets().Top / PixelScale));
        BorderMax = BorderMax with { Y = top };
    }

    protected override void OnUpdate()
    {
        if (_showAnimation.Processing)
            Alpha = _showAnimation.Update(Clock.Delta);
        else if (_hideAnimation.Processing)
            Alpha = _hideAnimation.Update(Clock.Delta);
        else if (_waitAnimation.Processing)
            _waitAnimation.Update(Clock.Delta);
    }

    private static int Letters(string text) => text.Length + text.Count(static sign => sign >= '\u2E80');

    private void End(Action? completion)
    {
        Stop(_showAnimation);
        Stop(_waitAnimation);
        Stop(_hideAnimation);
        (Alpha, IsShowing) = (0, false);
        // The controller's completion may already show the next notice before the caller's own,
        // kept in NoticeHidden, is run.
        completion?.Invoke();
        NoticeHidden?.Invoke();
    }

    private static void Stop(AnimatedFloat animation)
    {
        // Cleared first, so that stopping can't start the next stage.
        animation.OnFinish = null;
        animation.StopAnimation();
    }

    private void FadeIn()
    {
        _showAnimation.OnFinish = Wait;
        _showAnimation.StartAnimation(1, Alpha, Curve.Linear, AlphaAnimationTime);
    }

    private void Wait()
    {
        _waitAnimation.OnFinish = () => Hide(_completion, false);
        _waitAnimation.StartAnimation(1, 0, Curve.Linear, _alertVisibleTime);
    }

    private void Fit()
    {
        // A text that fits into MinSize.X on one line keeps the smallest size; a longer one takes
        // the full MaxSize.X and wraps. With MinSize 200 by 44, MaxSize.X 300 and side borders of
        // 12, a line of 150 makes a notice of 224 by 44, and one of 250 makes it 324 wide.
        var (width, height) = (MinSize.X, MinSize.Y);
        if (TextMessage.GetTextSizeSimple(TextMessage.Text).X > MinSize.X)
        {
            width = MaxSize.X;
            height = Math.Min(TextMessage.GetTextSizeSimple(TextMessage.Text, MaxSize.X).Y + TextMessage.BorderMin.Y + TextMessage.BorderMax.Y, MaxSize.Y);
        }

        TextMessage.SetExpectedWidthAndHeight(width, height);
        var borders = TextMessage.BorderMin + TextMessage.BorderMax;
        DesignSize = new(width + borders.X, height > MinSize.Y ? height + borders.Y : MinSize.Y);
    }
}
