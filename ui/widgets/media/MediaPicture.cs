/*
 * Leads a picture through the kinds in its queue, one load at a time: Continue picks the next
 * step, Load asks the loader, and OnLoaded hands the result to the animator and calls Continue
 * again. Nothing but a Dummy is loaded before both media and a view size are known, so Initialize
 * and the animator's size event may come in either order. Once the queue is empty, a changed view
 * size leads to another full-size load. The downloading flag keeps loads from overlapping, and the
 * let-go flag stops the chain until BringBack, Initialize or Reset clears it.
 */
using System.Numerics;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Media;

/// <summary>Shows a picture in the size that fits it, with a smaller one before.</summary>
/// <remarks>An <see cref="IAnimator"/> and an <see cref="ILoader"/> stand on the same object.</remarks>
public sealed class MediaPicture : Component
{
    /// <summary>
    /// Compared with squared lengths, so sizes count as different from about 0.00001 apart.
    /// </summary>
    private const float Nothing = 1e-10f;

    /// <summary>
    /// What is still to be loaded, next one first; an empty queue leaves only the resize check in
    /// Continue.
    /// </summary>
    private readonly Queue<PictureType> _kinds = [];
    private IAnimator? _animator;
    private ILoader? _loader;
    private bool _downloading, _initWithMedia, _initDelegates, _isLetGo, _isBlank = true;
    /// <summary>
    /// The kind last asked for, by which OnLoaded tells a placeholder from a real picture.
    /// </summary>
    private PictureType _awaited;
    /// <summary>
    /// The remote size is the view size that the last full-size load was asked for, zero before the
    /// first one for this media.
    /// </summary>
    private Vector2 _viewSize, _remoteLoadSize;

    /// <summary>What it shows one after the other.</summary>
    public PictureType[] Order { get; set; } = [PictureType.Thumbnail, PictureType.FullSize];

    /// <summary>A new size gets a new file.</summary>
    public bool AutoResize { get; set; } = true;

    /// <summary>Leaves out what comes before, when the final file is at hand.</summary>
    public bool TryFastLoad { get; set; } = true;

    /// <summary>Called with each picture that has fully appeared.</summary>
    public Action<Texture>? ImageReady { get; set; }

    /// <summary>Called when a file can't be had and nothing of the picture is shown yet.</summary>
    public Action? ImageMissing { get; set; }

    public IAnimator? Animator => Found()._animator;
    public ILoader? Loader => Found()._loader;

    private bool HasViewSize => _viewSize.LengthSquared() >= Nothing;

    public void Initialize(MediaItem<ImageContent> media, IMediaDataProvider mediaDataProvider)
    {
        (_remoteLoadSize, _isLetGo, _isBlank) = (Vector2.Zero, false, true);
        Loader?.Init(media, mediaDataProvider);
        if (_initWithMedia)
        {
            Refill();
            Animator?.ResetView();
            _downloading = false;
        }
        else if (_kinds.Count == 0)
            Refill();
        // Set before Continue, which loads no more than a Dummy without it. On a first call the
        // queue is kept as it is: with Dummy, Thumbnail, FullSize and the Dummy already loading,
        // OnLoaded goes on with the Thumbnail.
        _initWithMedia = true;
        Continue();
    }

    /// <summary>Back to the placeholder.</summary>
    public void Reset()
    {
        _initWithMedia = _downloading = _isLetGo = false;
        Refill();
        Animator?.ResetView();
        ShowDummy();
    }

    /// <summary>Nobody will see it for a while: it needs no memory until <see cref="BringBack"/>.</summary>
    public void LetGo()
    {
        if (!_initWithMedia || _isLetGo)
            return;
        (_isLetGo, _downloading, _isBlank) = (true, false, true);
        // The view drops its picture before the loader unloads the textures, so that none is
        // unloaded while it is still shown.
        Animator?.ResetView();
        Loader?.UnloadAll();
    }

    public void BringBack()
    {
        if (!_isLetGo)
            return;
        _isLetGo = false;
        Refill();
        Continue();
    }

    protected override void OnCreate()
    {
        Found();
        // Initialize may have run before this and taken kinds from the queue; filling it again
        // would load them twice.
        if (!_initWithMedia)
            Refill();
    }

    protected override void OnStart() => ShowDummy();

    protected override void OnDestroy()
    {
        // Goes by the fields, not the properties, so that no companions are looked up during
        // destruction.
        if (_animator != null)
        {
            _animator.PictureHid -= OnHid;
            _animator.PictureReady -= OnReady;
            _animator.ViewSizeChanged -= OnViewSizeChanged;
        }
        if (_loader != null)
        {
            _loader.PictureLoaded -= OnLoaded;
            _loader.LoadingFailed -= OnFailed;
        }
    }

    /// <summary>With its companions, which it looks for once.</summary>
    private MediaPicture Found()
    {
        if (_initDelegates)
            return this;
        // Set before the lookup, so the handlers below are added once, however often the
        // properties are read.
        _initDelegates = true;
        (_animator, _loader) = (SceneObject.Get<IAnimator>(), SceneObject.Get<ILoader>());
        if (_animator != null)
        {
            _animator.PictureHid += OnHid;
            _animator.PictureReady += OnReady;
            _animator.ViewSizeChanged += OnViewSizeChanged;
            _viewSize = _animator.ViewSize;
        }
        if (_loader != null)
        {
            _loader.PictureLoaded += OnLoaded;
            _loader.LoadingFailed += OnFailed;
        }
        return this;
    }

    private void OnHid(Texture texture) => _loader?.Unload(texture);

    private void OnReady(Texture texture) => ImageReady?.Invoke(texture);

    private void OnViewSizeChanged(Vector2 size)
    {
        _viewSize = size;
        Continue();
    }

    private void OnLoaded(Material? material, Texture texture)
    {
        _downloading = false;
        // Stays true only while nothing but placeholders has arrived; one real picture turns it
        // false for all later loads of this media.
        _isBlank &= _awaited == PictureType.Dummy;
        _animator?.Animate(material, texture);
        Continue();
    }

    private void OnFailed()
    {
        _downloading = false;
        // A failure ends the sequence, and without a call to Continue nothing is retried here; a
        // later change of the view size can start a full-size load.
        _kinds.Clear();
        if (_isBlank && _initWithMedia)
            ImageMissing?.Invoke();
    }

    private void Refill()
    {
        _kinds.Clear();
        foreach (var kind in Order)
            _kinds.Enqueue(kind);
    }

    private void ShowDummy()
    {
        // Does nothing when the Dummy has already been taken from the queue or Order doesn't begin
        // with one.
        if (!_kinds.TryPeek(out var first) || first != PictureType.Dummy)
            return;
        Animator?.ResetView();
        Continue();
    }

    private void Continue()
    {
        if (_downloading || _isLetGo)
            return;
        if (_kinds.TryPeek(out var kind))
        {
            // Once the full size has left the queue this can't apply again, so the fast way is
            // taken at most once per filling.
            if (_initWithMedia && TryFastLoad && HasViewSize && _kinds.Contains(PictureType.FullSize) && Loader?.CanFastLoad(_viewSize) == true)
            {
                _kinds.Clear();
                Load(PictureType.FullSize);
            }
            else if (kind == PictureType.Dummy || (HasViewSize && _initWithMedia))
                Load(_kinds.Dequeue());
        }
        else if (AutoResize && _initWithMedia && (_viewSize - _remoteLoadSize).LengthSquared() >= Nothing)
            Load(PictureType.FullSize);
    }

    private void Load(PictureType kind)
    {
        (_downloading, _awaited) = (true, kind);
        switch (kind)
        {
            case PictureType.Dummy:
                Loader?.LoadDummy(new(Screen.Width, Screen.Height));
                break;
            case PictureType.Thumbnail:
                Loader?.Load(Vector2.Zero);
                break;
            default:
                // Noted at the time of asking: if the view grows from 100 to 200 meanwhile,
                // Continue finds the difference after loading and asks again for 200.
                _remoteLoadSize = _viewSize;
                Loader?.Load(_viewSize);
                break;
        }
    }
}
