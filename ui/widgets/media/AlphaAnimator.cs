/*
 * Shows textures one after the other by fading the opacity of the front sprite. Animate either
 * shows a texture through Show or queues it while a fade runs. OnUpdate moves the fade on and,
 * once it is over, takes the next from the queue; OnFaded settles the opacities and raises the
 * events.
 */
using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>Lets each picture fade in over the one before. What comes in the meantime waits.</summary>
public sealed class AlphaAnimator : Component, IAnimator
{
    private readonly Queue<(Material? Material, Texture Texture)> _waiting = [];
    private readonly AnimatedFloat _fade = new();
    private Texture? _front, _back;
    private SequentialView? _view;

    public event PictureViewChangedEventHandler? PictureHid;
    public event PictureViewChangedEventHandler? PictureReady;
    public event SizeChangedEventHandler? ViewSizeChanged;

    public SequentialView? View
    {
        get => _view;
        set
        {
            _view = value;
            value?.SizeChanged = size => ViewSizeChanged?.Invoke(size);
        }
    }

    /// <summary>Without it pictures change at once.</summary>
    public bool AlphaEffect { get; set; } = true;

    /// <summary>Seconds.</summary>
    public float EffectTime { get; set; } = 0.2f;
    public AnimationPermission? Permission { get; set; }

    public Vector2 ViewSize => View?.PixelSize ?? Vector2.Zero;

    public AlphaAnimator() => _fade.OnFinish = OnFaded;

    public void Animate(Material? material, Texture texture)
    {
        if (_fade.Processing)
            _waiting.Enqueue((material, texture));
        else
            Show(material, texture);
    }

    /// <summary>
    /// Drops the shown and the waiting textures without raising PictureHid for them.
    /// </summary>
    public void ResetView()
    {
        _waiting.Clear();
        // Taken off while stopping, so that OnFaded can't report pictures that are being dropped.
        _fade.OnFinish = null;
        _fade.StopAnimation();
        _fade.OnFinish = OnFaded;
        (_front, _back) = (null, null);
        View?.Front?.Alpha = 0;
        View?.Back?.Alpha = 0;
    }

    protected override void OnUpdate()
    {
        // A refusal holds up the fade and the queue alike; without a permission object both go on.
        if (Permission?.AnimationAllowed == false)
            return;
        if (_fade.Processing)
        {
            // The last step tells of the end, which sets the opacity itself.
            var alpha = _fade.Update(Clock.Delta);
            if (_fade.Processing)
                View?.Front?.Alpha = alpha;
        }
        else if (_waiting.TryDequeue(out var next))
            Show(next.Material, next.Texture);
    }

    private void Show(Material? material, Texture texture)
    {
        (_back, _front) = (_front, texture);
        View?.ShowInFront(material, texture);
        View?.Front?.Alpha = 0;
        // The first picture has nothing behind it to fade over, so it takes no time.
        _fade.StartAnimation(1, 0, Curve.Linear, AlphaEffect && _back != null ? EffectTime : 0);
    }

    private void OnFaded()
    {
        View?.Front?.Alpha = 1;
        View?.Back?.Alpha = 0;
        // Copied first, because a handler may call Animate or ResetView and so change the fields.
        var (back, front) = (_back, _front);
        _back = null;
        if (back != null)
            PictureHid?.Invoke(back);
        if (front != null)
            PictureReady?.Invoke(front);
    }
}
