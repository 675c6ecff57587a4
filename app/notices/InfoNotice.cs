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

    public SpriteText textMessage { get; set; } = null!;

    /// <summary>Seconds.</summary>
    public float alphaAnimationTime { get; set; } = 1;

    /// <summary>Beyond those that reading takes.</summary>
    public float SecondsToFind { get; set; }

    /// <summary>Gap to what it belongs to, in points.</summary>
    public float SourceBorder { get; set; }

    /// <summary>Of the text, in points.</summary>
    public Vector2 minSize { get; set; } = new(200, 30);
    public Vector2 maxSize { get; set; } = new(300, 200);
    public InfoNoticeType InfoNoticeType { get; set; }

    /// <summary>From its first moment to its last.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>It has gone; comes after the completion.</summary>
    public Action? NoticeHidden { get; set; }

    public string Message
    {
        get => textMessage.Text;
        set
        {
            (textMessage.Text, _needLayout) = (value, true);
            OnLayout();
        }
    }

    public void Init()
    {
        SceneObject.Active = false;
        alpha = 0;
        (_alertVisibleTime, _needLayout) = (Math.Max(Letters(textMessage.Text) / ReadingSpeed, MinVisibleTime) + SecondsToFind, true);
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

    public void Hide(Action? completion, bool immediately)
    {
        if (alpha == 0)
            return;
        Stop(_showAnimation);
        Stop(_waitAnimation);
        _hideAnimation.OnFinish = () => End(completion);
        _hideAnimation.StartAnimation(0, alpha, Curve.Linear, immediately ? 0 : alphaAnimationTime);
    }

    /// <summary>Without fading, which needs a place on the screen.</summary>
    public void End() => End(_completion);

    /// <summary>It stays as if it had just come.</summary>
    public void Refresh()
    {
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
        var top = Math.Max((parent?.DesignSize.Y ?? 0) + SourceBorder, SourceBorder + (SafeZones.GetInterfaceSafeZoneInsets().top / PixelScale));
        BorderMax = BorderMax with { Y = top };
    }

    protected override void OnUpdate()
    {
        if (_showAnimation.Processing)
            alpha = _showAnimation.Update(Clock.Delta);
        else if (_hideAnimation.Processing)
            alpha = _hideAnimation.Update(Clock.Delta);
        else if (_waitAnimation.Processing)
            _waitAnimation.Update(Clock.Delta);
    }

    private static int Letters(string text) => text.Length + text.Count(static sign => sign >= '\u2E80');

    private void End(Action? completion)
    {
        Stop(_showAnimation);
        Stop(_waitAnimation);
        Stop(_hideAnimation);
        (alpha, IsShowing) = (0, false);
        completion?.Invoke();
        NoticeHidden?.Invoke();
    }

    private static void Stop(AnimatedFloat animation)
    {
        animation.OnFinish = null;
        animation.StopAnimation();
    }

    private void FadeIn()
    {
        _showAnimation.OnFinish = Wait;
        _showAnimation.StartAnimation(1, alpha, Curve.Linear, alphaAnimationTime);
    }

    private void Wait()
    {
        _waitAnimation.OnFinish = () => Hide(_completion, false);
        _waitAnimation.StartAnimation(1, 0, Curve.Linear, _alertVisibleTime);
    }

    private void Fit()
    {
        var (width, height) = (minSize.X, minSize.Y);
        if (textMessage.GetTextSizeSimple(textMessage.Text).X > minSize.X)
        {
            width = maxSize.X;
            height = Math.Min(textMessage.GetTextSizeSimple(textMessage.Text, maxSize.X).Y + textMessage.BorderMin.Y + textMessage.BorderMax.Y, maxSize.Y);
        }

        textMessage.SetExpectedWidthAndHeight(width, height);
        var borders = textMessage.BorderMin + textMessage.BorderMax;
        DesignSize = new(width + borders.X, height > minSize.Y ? height + borders.Y : minSize.Y);
    }
}
