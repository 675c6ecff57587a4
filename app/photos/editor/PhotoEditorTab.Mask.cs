using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro.PhotoEditor;

// What stands before the sky in a camera's picture. While the user paints it, three layers show the photo: sky, landscape, veil.
public sealed partial class PhotoEditorTab
{
    // That of the shown state, in the photo's size; none without a camera's picture.
    private Texture? _mask;
    private byte[] _openedMask = [];

    // The picture drawn last as it would be without the mask.
    private Texture? _whole;
    private bool _isPainting;

    private void InitMask(PhotoProvider photo)
    {
        if (photo is not { ArImage: not null, Image: { } image })
            return;
        _mask = new(image.Width, image.Height, PixelFormat.R8) { IsData = true, Wrap = Wrap.Clamp };
        _openedMask = new byte[image.Width * image.Height];
        if (photo.SkyMask is { } stored)
            for (var i = 0; i < _openedMask.Length; i++)
                _openedMask[i] = (byte)(255 * stored.Sample(new(((i % image.Width) + 0.5f) / image.Width, ((i / image.Width) + 0.5f) / image.Height)).R);
    }

    private void ShowMask(PhotoMetadata state)
    {
        Painter.EndStep();
        if (_mask is not { } mask)
            return;
        (state.SkyMask ?? _openedMask).CopyTo(mask.Pixels());
        mask.Upload();
    }

    /// <summary>Begins and ends the painting as the settings say.</summary>
    private void FollowPainting()
    {
        Painter.Brush.Tool = Settings.Tool;
        if (Settings.IsSkyMaskSettingSelected == _isPainting || Free is not { Current: { } state } photo)
            return;
        if (_isPainting)
        {
            StopPainting();
            ShowPicture(photo);
            ShowState(state);
        }
        else if (_whole == null)
        {
            // The layers need the sky without its mask.
            Draw(state, isNew: false);
        }
        else
        {
            _isPainting = true;
            ShowPicture(photo);
            ShowMask(state);
            Painter.Show(photo.ArImage!, _mask!, state.Metadata.Sky.NightMode);
            if (!HasMask)
                PhotoNotices.Tell("PHOTO_VIEW_EDITOR_TAB_HINT_PAINT", Settings);
        }
    }

    private bool HasMask => _mask?.Pixels().ContainsAnyExcept((byte)0) == true;

    private void StopPainting()
    {
        _isPainting = false;
        Painter.Hide();
    }

    private void OnPainted(bool isSameStep)
    {
        if (Free is not { Current: { } before } photo)
        {
            // Another state is on its way.
            if (_photo?.Current is { } state)
                ShowMask(state);
            return;
        }

        var painted = before.With(_mask!.Pixels().ToArray());
        if (isSameStep)
            photo.ReplaceInCache(painted);
        else
            photo.AddToCache(painted);
    }

    private void EndMask()
    {
        StopPainting();
        _mask?.Dispose();
        _whole?.Dispose();
        (_mask, _whole, _openedMask) = (null, null, []);
    }
}
