using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>
/// Keeps the picture of a minimized panel true to the panel and the window: it is stretched while the size changes, and taken anew once that has settled.
/// </summary>
/// <remarks>Lies on a picture of the transitions; the live panel waits aside.</remarks>
public sealed class MinimizedPanelPlaceholder : Control
{
    private static readonly PropertyId _solid = "_Solid";

    private Control? _actualPanelParent;
    private Vector2 _appliedSize;
    private Vector2 _placedSize;
    private bool _onScreen;
    private bool _isSettled;
    private int _framesToRenewal;

    /// <summary>Pictures a control.</summary>
    public Func<Control?, Texture?>? CapturePanel { get; set; }
    public Control? ActualPanel { get; set; }

    /// <summary>Both set in the template.</summary>
    public Sprite PlaceholderSprite { get; set; } = null!;
    public MinimizedPanelTop MinimizedPanelTop { get; set; } = null!;

    public bool Prepare(Func<Control?, Texture?>? capture, Control? panel)
    {
        if (capture == null || panel == null)
            return false;
        (CapturePanel, ActualPanel, _actualPanelParent) = (capture, panel, panel.Parent);
        _appliedSize = _placedSize = _actualPanelParent?.Size(inPoints: true) ?? Vector2.Zero;
        UpdateOnScreen();
        return true;
    }

    /// <summary>A new picture for a new size of the window, placed at the lower edge or below it.</summary>
    public void UpdateScreenshotAndLayout(Vector2 parentSize, bool onScreen)
    {
        if ((parentSize - _appliedSize).LengthSquared() < 1e-10f)
            return;
        _appliedSize = parentSize;
        RenewPicture();
        Place(parentSize, onScreen);
    }

    /// <summary>The panel has other colours or contents. They are pictured once they are laid out.</summary>
    public void RenewSoon() => _framesToRenewal = 2;

    /// <summary>The panel shows something else now.</summary>
    public void RenewPicture()
    {
        AnimationScenario.PlaceFullscreenControlOffscreen(ActualPanel);
        if (CapturePanel?.Invoke(ActualPanel) is not { } picture)
            return;
        AnimationScenario.FreeTex(PlaceholderSprite.OptionalTexture);
        AnimationScenario.InitPlaceholderSprite(PlaceholderSprite, picture, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SetSolid(1);
        Screen.Changed += Settle;
        Styles.Instance.OnModeChanged += RenewSoon;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        SetSolid(0);
        Screen.Changed -= Settle;
        Styles.Instance.OnModeChanged -= RenewSoon;
        _actualPanelParent = null;
        CapturePanel = null;
        ActualPanel = null;
        _appliedSize = Vector2.Zero;
        _isSettled = false;
        _framesToRenewal = 0;
    }

    // After the layout, which gives all their new sizes.
    protected override void OnLateUpdate()
    {
        if (_actualPanelParent == null || ServiceInitializer.Instance<NavigationManager>() is { IsTransitInProgress: true })
            return;
        var size = _actualPanelParent.Size(inPoints: true);
        if (size != _placedSize)
            Place(size, _onScreen);
        if (_isSettled)
        {
            _isSettled = false;
            UpdateScreenshotAndLayout(size, _onScreen);
        }

        if (_framesToRenewal > 0 && --_framesToRenewal == 0)
            RenewPicture();
        UpdateOnScreen();
    }

    /// <summary>Over the living sky its names would shine through the panel's letters.</summary>
    private void SetSolid(float share) => PlaceholderSprite.ActualMaterial?.Set(_solid, new Vector4(share, 0, 0, 0));

    private void Settle() => _isSettled = true;

    private void Place(Vector2 parentSize, bool onScreen)
    {
        _placedSize = parentSize;
        var y = AnimationScenarioHelper.CalcMinimizedPanelY(parentSize, isMinimized: true, onScreen);
        AnimationScenarioHelper.SetInterfacePartY(PlaceholderSprite, y, 1, parentSize, forceFullscreenWidth: false);
        PlaceholderSprite.Layout(PlaceholderSprite.Parent);
    }

    private void UpdateOnScreen() => _onScreen = PlaceholderSprite.BorderMax.Y < _placedSize.Y;
}
