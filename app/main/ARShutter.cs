using System.Collections;
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Hides the change to the camera's picture and back: the sky as it was lies over it, and a circle in it opens or closes.</summary>
public class ARShutter : Control
{
    private static readonly PropertyId _geometryParams = "_GeometryParams";

    private ICaptureScreenshotManager? _captureScreenshotManager;
    private EngineAnimatedFloat? _progress;
    private int _animationId;
    private bool _isTransparentOutside;

    /// <summary>Opens or closes the camera's picture, and then tells whether that has worked.</summary>
    public delegate void SetRealityOpenedDelegate(bool value, Action<bool> completion);

    public float AnimationDuration { get; set; } = 0.5f;
    public bool IsAnimating { get; private set; }

    /// <summary>Covers the screen, with the material "Materials/Interface/shutter".</summary>
    public Sprite Sprite { get; set; } = null!;

    /// <param name="completion">False when it was overtaken by a later change, or nothing came of it.</param>
    public void Animate(bool realityOpenedToSet, SetRealityOpenedDelegate? setRealityOpened, Action<bool>? completion)
    {
        if (setRealityOpened == null || _captureScreenshotManager == null)
            return;
        Run(Change(++_animationId, realityOpenedToSet, setRealityOpened, completion));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _captureScreenshotManager = ServiceInitializer.Instance<ICaptureScreenshotManager>();
        _progress = new(0, Show, this);
    }

    private IEnumerator Change(int id, bool open, SetRealityOpenedDelegate setRealityOpened, Action<bool>? completion)
    {
        yield return Wait.EndOfFrame;
        if (_captureScreenshotManager!.CaptureSky() is not { } picture)
        {
            // An older change leaves the cover to this one.
            End(id, null);
            completion?.Invoke(false);
            yield break;
        }

        Sprite.SetActive(true);
        Sprite.SetTexture(picture, true);
        _isTransparentOutside = !open;
        if (!IsAnimating)
        {
            IsAnimating = true;
            _progress!.Value = open ? 0 : 1;
        }

        setRealityOpened(open, success =>
        {
            if (!this.IsAlive())
            {
                picture.Return();
                return;
            }

            if (!success || id != _animationId)
            {
                End(id, picture);
                completion?.Invoke(false);
                return;
            }

            _progress!.ChangeValue(open ? 1 : 0, AnimationDuration, completed =>
            {
                End(id, picture);
                completion?.Invoke(completed);
            });
        });
    }

    /// <summary>Only the last change takes the cover away.</summary>
    private void End(int id, RenderTarget? picture)
    {
        if (id == _animationId)
        {
            Sprite.SetActive(false);
            Sprite.SetTextureAsync(null);
            IsAnimating = false;
        }

        picture?.Return();
    }

    private void Show(float progress)
    {
        if (Sprite?.ActualMaterial is { } material)
            material.Set(_geometryParams, new Vector4(_isTransparentOutside ? 1 : 0, progress * Sprite.PixelSize.Length() / 2, Sprite.PixelSize.X, Sprite.PixelSize.Y));
    }
}
