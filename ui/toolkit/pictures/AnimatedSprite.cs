using System.Numerics;

namespace Ostrel;

public delegate void SpriteAnimationFinishedDelegate();

/// <summary>Plays a sheet of pictures, forwards or backwards, once or again and again with a pause in between.</summary>
/// <remarks>The sprite's own part of the texture is the size of one picture. They lie in rows from the upper left corner.</remarks>
public class AnimatedSprite : Sprite
{
    private readonly AnimatedFloat _frameSwitch = new();
    private Vector2[]? _frameOffsets;
    private int _currentFrame;
    private bool _forward = true;
    private bool _pause;
    private bool _delay;

    /// <summary>The last picture has been shown.</summary>
    public SpriteAnimationFinishedDelegate? AnimationFinished { get; set; }

    /// <summary>Seconds for one run.</summary>
    public float Time { get; set; } = 0.2f;
    public bool IsLooping { get; set; }
    public int Frames { get; set; } = 1;

    /// <summary>Seconds between two runs, and before one that begins with a pause.</summary>
    public float LoopDelay { get; set; }

    public bool IsPlaying => _frameSwitch.Processing && !_delay && !_pause;

    public int Frame
    {
        get => _currentFrame;
        set
        {
            _currentFrame = Math.Clamp(value, 0, Math.Max(0, Frames - 1));
            ShowCurrentFrame();
        }
    }

    private int First => _forward ? 0 : Frames - 1;
    private int Last => _forward ? Frames - 1 : 0;

    public void Play(bool forward, bool isLooping, bool startWithDelay)
    {
        (_pause, _forward, IsLooping) = (false, forward, isLooping);
        _currentFrame = First;
        ShowCurrentFrame();
        if (startWithDelay)
            Wait(LoopDelay, isDelay: true);
        else
            PlayFrameByFrame();
    }

    /// <summary>From the present picture on.</summary>
    public void Resume(bool forward)
    {
        (_forward, _pause) = (forward, false);
        PlayFrameByFrame();
    }

    public void Pause() => _pause = true;

    public void ShowCurrentFrame()
    {
        Init();
        if (_frameOffsets is not { Length: > 0 } offsets)
            return;
        var offset = offsets[Math.Min(_currentFrame, offsets.Length - 1)];
        (UvLeft, UvTop) = (offset.X, offset.Y);
        UpdateMesh();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _frameSwitch.OnFinish = PlayFrameByFrame;
    }

    protected override void OnUpdate()
    {
        if (!_pause && _frameSwitch.Processing)
            _frameSwitch.Update(Clock.Delta);
    }

    private void Init()
    {
        if (_frameOffsets != null || UvWidth <= 0 || UvHeight <= 0)
            return;
        var sheet = UvSize != Vector2.Zero ? UvSize : ScaledUVSize() / PixelScale;
        var (rows, columns) = ((int)(sheet.Y / UvHeight), (int)(sheet.X / UvWidth));
        if (rows * columns == 0)
            return;
        _frameOffsets = new Vector2[Math.Min(rows * columns, Frames)];
        for (var i = 0; i < _frameOffsets.Length; i++)
            _frameOffsets[i] = new(UvWidth * (i % columns), UvHeight * (i / columns));
    }

    private void PlayFrameByFrame()
    {
        ShowCurrentFrame();
        if (_currentFrame != Last)
        {
            _currentFrame += _forward ? 1 : -1;
            Wait(Time / Math.Max(1, _frameOffsets?.Length ?? Frames), isDelay: false);
            return;
        }

        AnimationFinished?.Invoke();
        if (!IsLooping)
            return;
        _currentFrame = First;
        ShowCurrentFrame();
        Wait(LoopDelay, isDelay: true);
    }

    private void Wait(float seconds, bool isDelay)
    {
        _delay = isDelay;

        // An animation without a length would end inside this call, and a loop of such never.
        _frameSwitch.StartAnimation(1, 0, Curve.Linear, Math.Max(seconds, 1e-4f));
    }
}
