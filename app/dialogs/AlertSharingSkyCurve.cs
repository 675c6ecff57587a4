/*
 * Loads the picture named by ImagePath into ImageTexture and lays frame, buttons and texts over
 * it. UpdateInnerLayout stacks from the bottom up: buttons, text, title, and the frame grows to
 * the height reached. A texture is disposed when another replaces it or the dialog closes. The
 * dialog stays bound to the orientation in which it opened and closes when that changes.
 */
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Shows a picture of a sky curve as large as the window before it is shared. The picture is the dialog's own from then on.</summary>
public class AlertSharingSkyCurve : Alert
{
    private string? _imagePath;
    private bool _wasPortrait;

    public Sprite? Image { get; set; }

    /// <summary>The framed area behind the texts.</summary>
    public Control? Substrate { get; set; }
    public Control? ButtonsControl { get; set; }

    // Points.
    public float OffsetInPortrait { get; set; }
    public float OffsetInLandscape { get; set; }
    public float ButtonsSpacingInPortrait { get; set; }
    public float ButtonsSpacingInLandscape { get; set; }

    /// <summary>Pixels around the frame that the picture has.</summary>
    public Insets FrameInsets { get; set; }

    public Texture? ImageTexture
    {
        get;
        set
        {
            // Setting the same texture again must not go on, or the one in use would be disposed.
            if (field == value)
                return;
            field?.Dispose();
            field = value;
            if (value != null)
                Image?.SetTexture(value);
            // Calls the base version, not the override below, whose comparison with _wasPortrait
            // could close the dialog.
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
            // When no bytes come back the texture becomes null, which also disposes the former
            // picture.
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
        // Goes through the property, so the texture is disposed. The path is cleared as well;
        // otherwise the same path would count as unchanged next time and load no picture.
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
        if (Image == null || Substrate == null || ButtonsControl == null || MessageControl == null
            || AlertText == null || OkButton == null || CancelButton == null)
            return;
        var room = Size(true);
        // The height follows from the width: 1200 by 1800 pixels in a room 400 points wide become
        // 400 by 600.
        if (ImageTexture is { } picture)
            Image.DesignSize = new(room.X, room.X * picture.Height / picture.Width);
        // Insets are pixels and borders are points: at a scale of 3, 30 pixels make 10 points.
        var (left, right, bottom) = (FrameInsets.Left / PixelScale, FrameInsets.Right / PixelScale, FrameInsets.Bottom / PixelScale);
        (Substrate.BorderMin, Substrate.BorderMax) = (new(left, bottom), Substrate.BorderMax with { X = right });
        var sides = Device.IsPortrait ? OffsetInPortrait : OffsetInLandscape;
        // What is left for texts and buttons: a room of 400 with 10 of frame and an offset of 20
        // on each side leaves 340.
        var width = room.X - left - right - (2 * sides);
        var spacing = Device.IsPortrait ? ButtonsSpacingInPortrait : ButtonsSpacingInLandscape;
        ButtonsControl.DesignSize = new(0, WholePixel(PlaceButtons(width, spacing, Device.IsPortrait)));
        (MessageControl.BorderMin, MessageControl.BorderMax) = (MessageControl.BorderMin with { X = sides }, MessageControl.BorderMax with { X = sides });

        // The height reached so far. Each text that says something starts here and raises it; an
        // empty one is passed over and leaves no gap.
        var above = Top(ButtonsControl);
        if (AlertText.Text.Length > 0)
        {
            // The width is set before Top reads the height, since the text may break into more
            // lines.
            AlertText.SetExpectedWidth(width);
            AlertText.BorderMin = AlertText.BorderMin with { Y = above };
            above = Top(AlertText);
        }

        if (AlertTitle != null)
        {
            AlertTitle.SetActive(AlertTitle.Text.Length > 0);
            if (AlertTitle.Text.Length > 0)
            {
                AlertTitle.SetExpectedWidth(width);
                AlertTitle.BorderMin = AlertTitle.BorderMin with { Y = above };
                above = Top(AlertTitle);
            }
        }

        Substrate.DesignSize = Substrate.DesignSize with { Y = above };
        SceneObject.Get<IPanelAnimation>()?.Init(room);
    }

    private static float Top(Control control) => control.BorderMin.Y + control.DesignSize.Y + control.BorderMax.Y;
}
