using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro.PhotoEditor;

// What stands before the sky in a camera's picture. While the user paints it, three layers show the photo: sky, landscape, veil.
public sealed partial class PhotoEditorTab
{
    private const string Hint = "PHOTO_VIEW_EDITOR_TAB_HINT_PAINT";
    private const float HintSeconds = 1;

    // That of the shown state, in the photo's size; none without a camera's picture.
    private Texture? _mask;
    private byte[] _openedMask = [];

    // The picture drawn last as it would be without the mask.
    private Texture? _whole;
    private bool _isPainting;

    // Since the last hint, or none while one is shown.
    private float? _hintTime;

    private void InitMask(PhotoProvider photo)
    {
        if (photo is not { ArImage: not null, Image: { } image })
            return;
        _mask = new(image.Width, image.Height, PixelFormat.R8) { IsData = true, Wrap = Wrap.Clamp };
        _openedMask = photo.SkyMask is { } stored ? Scaled(stored, image) : new byte[image.Width * image.Height];
        Settings.HasAiMask = AiMaskWait.IsAvailable;
    }

    /// <summary>A mask in the size of a photo.</summary>
    private static byte[] Scaled(Texture mask, Texture photo)
    {
        var bytes = new byte[photo.Width * photo.Height];
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] = (byte)MathF.Round(255 * mask.Sample(new(((i % photo.Width) + 0.5f) / photo.Width, ((i / photo.Width) + 0.5f) / photo.Height)).R);
        return bytes;
    }

    private void RequestAiMask()
    {
        if (Free is not { ArImage: { } landscape } photo)
            return;
        if (photo.AiSkyMask != null)
            AiMaskWait.FakeRequest(() => TakeAiMask(photo));
        else
            AiMaskWait.RequestMask(landscape, found => KeepAiMask(photo, found));
    }

    private async void KeepAiMask(PhotoProvider photo, Texture? found)
    {
        if (found == null)
            return;

        // White is sky in the answer, here it is black.
        var mask = new Texture(photo.Image!.Width, photo.Image.Height, PixelFormat.R8) { IsData = true };
        var bytes = Scaled(found, photo.Image);
        found.Dispose();
        for (var i = 0; i < bytes.Length; i++)
            mask.Pixels()[i] = (byte)(255 - bytes[i]);
        var saved = photo.SaveAiSkyMask(mask);
        TakeAiMask(photo);
        try
        {
            await saved;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The service can be asked again.
            Log.Warning($"The mask of a photo isn't kept: {e.Message}");
        }
    }

    /// <summary>One undo takes it away, and leaves no mask.</summary>
    private void TakeAiMask(PhotoProvider photo)
    {
        var bytes = Scaled(photo.AiSkyMask!, photo.Image!);
        photo.AddToCache(photo.Current!.With(new byte[bytes.Length]));
        photo.AddToCache(photo.Current!.With(bytes));
        ShowMask(photo.Current!);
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
        if (AiMaskWait.IsRequesting && !Settings.IsSkyMaskSettingSelected)
            AiMaskWait.StopRequest();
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
            _hintTime = 0;
        }
    }

    /// <summary>Until something is painted, the user is told what to do: after a moment, and again after each pause.</summary>
    private void RemindToPaint()
    {
        if (!_isPainting || AiMaskWait.IsRequesting)
            return;
        if (_hintTime == null && Painter.IsPainting)
        {
            PhotoNotices.Hide(Hint);
            _hintTime = 0;
        }

        _hintTime = Painter.IsPainting ? 0 : _hintTime + Clock.Delta;
        if (!(_hintTime >= HintSeconds))
            return;
        _hintTime = 0;
        if (HasMask)
            return;
        _hintTime = null;
        PhotoNotices.Tell(Hint, Settings, () => _hintTime = 0);
    }

    private bool HasMask => _mask?.Pixels().ContainsAnyExcept((byte)0) == true;

    private void StopPainting(bool immediately = false)
    {
        if (_isPainting)
            PhotoNotices.Hide(Hint, immediately);
        _isPainting = false;
        AiMaskWait.StopRequest();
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
        StopPainting(immediately: true);
        _mask?.Dispose();
        _whole?.Dispose();
        (_mask, _whole, _openedMask) = (null, null, []);
    }
}
