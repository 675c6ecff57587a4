using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Shows how long a mask from the service may still take, and offers another try when none has come.</summary>
public sealed class AiMaskWaitControl : Control
{
    // Seconds.
    private const int FakeTimeout = 2, InitialTimeout = 15, TimeoutIncrease = 10, MaxTimeout = TextureMaskAIService.MostSeconds;
    private const float RestSeconds = 0.3f;

    private readonly AnimatedFloat _progress = new();
    private TextureMaskAIService? _service;
    private Texture? _mask;

    // Counts requests: a late answer belongs to none that runs.
    private int _request;

    // Set by the template.
    public Control Track { get; set; } = null!;
    public Control Progress { get; set; } = null!;
    public SpriteText Percent { get; set; } = null!;

    public bool IsAvailable => (_service ??= new()).IsAvailable;
    public bool IsRequesting => SceneObject.Active;

    /// <param name="completion">Gets the mask, which then belongs to it, or none when the user gives up.</param>
    public void RequestMask(Texture image, Action<Texture?> completion) => Attempt(image, InitialTimeout, completion);

    /// <summary>For a mask that is there already.</summary>
    public void FakeRequest(Action completion) => Begin(FakeTimeout, () =>
    {
        StopRequest();
        completion();
    });

    /// <summary>Nobody hears of the answer any more.</summary>
    public void StopRequest()
    {
        _request++;
        _progress.OnFinish = null;
        _progress.StopAnimation();
        _mask?.Dispose();
        _mask = null;
        this.SetActive(false);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_progress.Processing)
            _progress.Update(Clock.Delta);
        Progress.DesignSize = Progress.DesignSize with { X = Track.Size(inPoints: true).X * _progress.Current };
        Percent.Text = FormatUtils.FormatPercent(_progress.Current);
    }

    private void Begin(float seconds, Action onFinish)
    {
        StopRequest();
        _progress.StartAnimation(1, 0, Curve.Linear, seconds);
        _progress.OnFinish = () => onFinish();
        this.SetActive(true);
    }

    private async void Attempt(Texture image, int timeout, Action<Texture?> completion)
    {
        Begin(timeout, End);
        var request = _request;
        var mask = await _service!.GetMaskTextureAsync(image);
        if (request != _request)
        {
            mask?.Dispose();
            return;
        }

        // The bar is always seen to fill.
        _mask = mask;
        if (mask != null && _progress.Processing)
            _progress.StartAnimation(1, _progress.Current, Curve.Linear, RestSeconds);

        void End()
        {
            if (_mask is { } found)
            {
                _mask = null;
                StopRequest();
                completion(found);
                return;
            }

            var asked = ++_request;
            ServiceInitializer.Instance<IPhotoEditorAlertController>()?.AiMaskLoadingFailed(triesAgain =>
            {
                if (asked != _request || !this.IsAlive())
                    return;
                if (triesAgain)
                {
                    Attempt(image, Math.Min(timeout + TimeoutIncrease, MaxTimeout), completion);
                    return;
                }

                StopRequest();
                completion(null);
            });
        }
    }
}
