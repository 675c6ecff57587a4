using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>
/// The still, blurred sky behind open panels.
/// It comes from the first opening and stays until the last closing; a new window size or new colours ask for a new one.
/// Beside a panel that changes the sky it makes room for the living one.
/// </summary>
public sealed class Backdrop : Control
{
    // The sky takes on new colours in its next frame.
    private const int FramesToRecolor = 2;

    private const float OpeningSeconds = 0.3f;

    // 1 while the free half shows the living sky.
    private readonly AnimatedFloat _opening = new();
    private bool _isHalfOpen;
    private Routine? _renewal;
    private Material? _over;

    /// <summary>Lies behind the picture, and is all there is without one. Set in the scene, like all that follows.</summary>
    public Colored Ground { get; set; } = null!;
    public Sprite Picture { get; set; } = null!;

    /// <summary>Fades before the free half while the picture keeps to the other one.</summary>
    public Sprite Curtain { get; set; } = null!;

    /// <summary>The two that make a picture.</summary>
    public Func<Texture?> CaptureSky { get; set; } = () => null;
    public Func<Texture, Texture?> Blur { get; set; } = _ => null;

    /// <summary>Something opaque stands before all of it: it needs no drawing.</summary>
    public bool IsCovered
    {
        set
        {
            Picture.SceneObject.Get<MeshRenderer>()?.Enabled = !value;

            // Behind a picture the ground is never seen.
            Ground.SceneObject.Get<MeshRenderer>()?.Enabled = !value && !Picture.SceneObject.Active;
        }
    }

    /// <summary>Whether the half of a wide window that its panel leaves free shows the living sky.</summary>
    public bool IsHalfOpen
    {
        get => _isHalfOpen;
        set
        {
            if (value == _isHalfOpen)
                return;
            _isHalfOpen = value;
            _opening.StartAnimation(value ? 1 : 0, _opening.Current, Curve.Linear, OpeningSeconds);
        }
    }

    /// <summary>Nothing of the living sky is seen.</summary>
    public bool HidesSky => SceneObject.Active && (_opening.Current == 0 || Device.IsPortrait);

    /// <summary>Takes over a picture; without one it makes its own, and is dark until then.</summary>
    /// <param name="isBlurred">Slow machines move plain pictures. Texts behind a panel would disturb: what stays there is blurred on any machine.</param>
    public void Show(Texture? sky, bool isBlurred = true)
    {
        SetActive(true);
        if (sky != null)
            Replace(isBlurred ? sky : Soften(sky));
        else
            Renew();
    }

    public void Hide()
    {
        _opening.StartAnimation(0, 0, Curve.Linear, 0);
        _isHalfOpen = false;
        Replace(null);
        SetActive(false);
    }

    /// <summary>
    /// Puts a panel's picture on the part of the backdrop that is seen through it, for a panel that moves over another one.
    /// Takes the picture over.
    /// </summary>
    public RenderTarget? Under(RenderTarget? panel)
    {
        if (panel == null)
            return null;
        if (!Gpu.IsOpen)
            return panel;
        var whole = RenderTarget.Take(panel.Width, panel.Height, 0);
        if (Picture.OptionalTexture is { } behind)
        {
            Gpu.Copy(behind, whole);
        }
        else
        {
            Gpu.Push(whole);
            Gpu.Clear(Ground.Color, depth: false);
            Gpu.Pop();
        }

        Gpu.Copy(panel, whole, _over ??= new Material(Shader.Find("sprite")));
        panel.Return();
        return whole;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_opening.Processing)
            _opening.Update(Clock.Delta);
        var (isOpen, half) = (!HidesSky, WholePixel(Size(true).X / 2));
        Ground.SetActive(!isOpen);
        Put(Picture, isOpen ? AnimationScenarioHelper.InterfaceHalf : new(0, 0, 1, 1));
        Curtain.SetActive(isOpen && _opening.Current < 1 && Picture.SceneObject.Active);
        Curtain.Alpha = 1 - _opening.Current;
        if (Curtain.SceneObject.Active)
            Put(Curtain, AnimationScenarioHelper.ContentHalf);

        void Put(Sprite sprite, Rect part)
        {
            (sprite.UvLeft, sprite.UvWidth) = (part.X, part.Width);
            (sprite.BorderMin, sprite.BorderMax) = (new(part.X > 0 ? half : 0, 0), new(part.X + part.Width < 1 ? half : 0, 0));
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Screen.Changed += Renew;
        Styles.Instance.OnModeChanged += Renew;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Screen.Changed -= Renew;
        Styles.Instance.OnModeChanged -= Renew;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Replace(null);
        _over?.Dispose();
    }

    private void Renew()
    {
        if (SkyScreen.IsUsed)
            return;
        Stop(_renewal);
        _renewal = Run(Steps());

        IEnumerator Steps()
        {
            for (var i = 0; i < FramesToRecolor; i++)
                yield return null;
            yield return Wait.EndOfFrame;
            if (CaptureSky() is { } sky)
                Replace(Soften(sky));
        }
    }

    private Texture Soften(Texture sky)
    {
        if (Blur(sky) is not { } blurred)
            return sky;
        AnimationScenario.FreeTex(sky);
        return blurred;
    }

    private void Replace(Texture? picture)
    {
        var old = Picture.OptionalTexture;
        Picture.OptionalTexture = Curtain.OptionalTexture = null;
        if (old != picture)
            AnimationScenario.FreeTex(old);
        if (!AnimationScenario.InitPlaceholderSprite(Picture, picture))
            Picture.SceneObject.Active = false;
        AnimationScenario.InitPlaceholderSprite(Curtain, picture);
    }
}
