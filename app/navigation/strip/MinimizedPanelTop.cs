using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The bar of a minimized panel: a handle to pull and a button to close. It grows out of the panel's upper edge.</summary>
public sealed class MinimizedPanelTop : Control
{
    /// <summary>In points.</summary>
    public const float Height = 30;

    /// <summary>The handle's share of the width.</summary>
    public const float HandleWidthRatio = 0.168f;

    // Points in which the line between the two halves of a panel lies. Alone the strip has none.
    private const float LineRoom = 2;

    private static readonly PropertyId _geometryParams = "_GeometryParams";
    private static readonly PropertyId _offsets = "_Offsets";

    private Vector2 _prevBGSize;
    private float? _appliedShowProgress;
    private float _shadowWidth;

    public event Action? CancelButtonClicked;

    /// <summary>The panel's picture; its material leaves out what lies under the bar. All set in the template.</summary>
    public SpriteBase PanelBackground { get; set; } = null!;
    public SpriteBase AddedBackground { get; set; } = null!;
    public Control Handle { get; set; } = null!;
    public Control Shadow { get; set; } = null!;
    public Button CloseButton { get; set; } = null!;

    /// <summary>From 0, hidden, to 1.</summary>
    public float ShowProgress
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public override void OnLayout()
    {
        if ((PanelBackground.PixelSize - _prevBGSize).LengthSquared() < 1e-10f)
            return;
        (_prevBGSize, _appliedShowProgress) = (PanelBackground.PixelSize, null);
        Apply();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _shadowWidth = -Shadow.BorderMin.X;
        CloseButton.OnButtonClick = _ => CancelButtonClicked?.Invoke();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ShowProgress = 0;
    }

    private void Apply()
    {
        var progress = ShowProgress;
        if (progress == _appliedShowProgress || !CloseButton.IsAlive())
            return;
        _appliedShowProgress = progress;
        var isShown = progress > 0;
        Handle.SetActive(isShown);
        CloseButton.SetActive(isShown);
        Shadow.SetActive(isShown);
        AddedBackground.SetActive(isShown);
        Handle.DesignSize = Handle.DesignSize with { X = DesignWidth * HandleWidthRatio };
        Handle.Alpha = CloseButton.Alpha = Shadow.Alpha = progress;

        // Under a notch the bar needs less room of its own.
        var insets = SafeZones.GetInterfaceSafeZoneInsets();
        var (top, background) = (insets.Top / PixelScale, PanelBackground.Size(inPoints: true));
        DesignSize = DesignSize with { Y = Height };
        BorderMax = BorderMax with { Y = (top - Height) * (top >= Height ? progress : 1) };
        Shadow.BorderMin = Shadow.BorderMin with { Y = Height - background.Y + BorderMax.Y };

        var (left, right) = Device.IsPortrait ? (0f, 0f)
            : AnimationScenarioHelper.IsInterfaceLeft ? (progress * insets.Left / PixelScale, 0f)
            : (0f, progress * insets.Right / PixelScale);
        SetSides(AddedBackground, left, right);
        SetSides(Shadow, left - _shadowWidth, right - _shadowWidth);
        SetSides(Handle, left, right);
        SetSides(CloseButton, CloseButton.BorderMin.X, right + CloseInset);
        var scale = AddedBackground.PixelScale;
        AddedBackground.ActualMaterial?.Set(_geometryParams, new Vector4(0, progress * Height * scale, background.X * scale, Height * scale));
        var width = Math.Max(background.X, 1);
        PanelBackground.ActualMaterial?.Set(_offsets, new Vector4(
            left / width * PanelBackground.UvWidth, isShown ? (BorderMax.Y + Height) / Math.Max(background.Y, 1) * PanelBackground.UvHeight : 0,
            right / width * PanelBackground.UvWidth, progress * LineRoom / width * PanelBackground.UvWidth));
    }

    private const float CloseInset = 8;

    private float DesignWidth => PanelBackground.Size(inPoints: true).X;

    private static void SetSides(Control control, float left, float right) =>
        (control.BorderMin, control.BorderMax) = (control.BorderMin with { X = left }, control.BorderMax with { X = right });
}
