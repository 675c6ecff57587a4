using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Shows a picture of a sky curve as large as the window before it is shared. The picture is the dialog's own from then on.</summary>
public class AlertSharingSkyCurve : Alert
{
    private string? _imagePath;
    private bool _wasPortrait;

    public Sprite? image { get; set; }

    /// <summary>The framed area behind the texts.</summary>
    public Control? substrate { get; set; }
    public Control? buttonsControl { get; set; }

    // Points.
    public float offsetInPortrait { get; set; }
    public float offsetInLandscape { get; set; }
    public float buttonsSpacingInPortrait { get; set; }
    public float buttonsSpacingInLandscape { get; set; }

    /// <summary>Pixels around the frame that the picture has.</summary>
    public Insets FrameInsets { get; set; }

    public Texture? ImageTexture
    {
        get;
        set
        {
            if (field == value)
                return;
            field?.Dispose();
            field = value;
            if (value != null)
                image?.SetTexture(value);
            base.OnOrientationChanged();
        }
    }

    public string? ImagePath
    {
        get => _imagePath;
        set
        {
            if (_imagePath == value)
                return;
            _imagePath = value;
            ImageTexture = Utils.ReadAllBytesSafe(value) is { } file ? Texture.Decode(file) : null;
        }
    }

    protected override void WillOpen()
    {
        _wasPortrait = Device.IsPortrait;
        base.WillOpen();
    }

    protected override void DidClose()
    {
        ImageTexture = null;
        _imagePath = null;
        base.DidClose();
    }

    protected override void OnOrientationChanged()
    {
        base.OnOrientationChanged();
        if (Device.IsPortrait != _wasPortrait && (IsOpened || IsOpening))
            CloseImmediately();
    }

    /// <summary>The box is the window.</summary>
    protected override void SetAlertBoxSizes(float boxMaxX, float boxMaxY, float borderX, float borderY) { }

    protected override void UpdateLayout() { }

    protected override void UpdateInnerLayout()
    {
        if (image == null || substrate == null || buttonsControl == null || messageControl == null
            || alertText == null || buttonOk == null || buttonCancel == null)
            return;
        var room = Size(true);
        if (ImageTexture is { } picture)
            image.DesignSize = new(room.X, room.X * picture.Height / picture.Width);
        var (left, right, bottom) = (FrameInsets.left / PixelScale, FrameInsets.right / PixelScale, FrameInsets.bottom / PixelScale);
        (substrate.BorderMin, substrate.BorderMax) = (new(left, bottom), substrate.BorderMax with { X = right });
        var sides = Device.IsPortrait ? offsetInPortrait : offsetInLandscape;
        var width = room.X - left - right - (2 * sides);
        var spacing = Device.IsPortrait ? buttonsSpacingInPortrait : buttonsSpacingInLandscape;
        buttonsControl.DesignSize = new(0, WholePixel(PlaceButtons(width, spacing, Device.IsPortrait)));
        (messageControl.BorderMin, messageControl.BorderMax) = (messageControl.BorderMin with { X = sides }, messageControl.BorderMax with { X = sides });

        var above = Top(buttonsControl);
        if (alertText.Text.Length > 0)
        {
            alertText.SetExpectedWidth(width);
            alertText.BorderMin = alertText.BorderMin with { Y = above };
            above = Top(alertText);
        }

        if (alertTitle != null)
        {
            alertTitle.SetActive(alertTitle.Text.Length > 0);
            if (alertTitle.Text.Length > 0)
            {
                alertTitle.SetExpectedWidth(width);
                alertTitle.BorderMin = alertTitle.BorderMin with { Y = above };
                above = Top(alertTitle);
            }
        }

        substrate.DesignSize = substrate.DesignSize with { Y = above };
        SceneObject.Get<IPanelAnimation>()?.Init(room);
    }

    private static float Top(Control control) => control.BorderMin.Y + control.DesignSize.Y + control.BorderMax.Y;
}
