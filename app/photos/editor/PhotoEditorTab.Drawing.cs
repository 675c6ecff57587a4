using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor;

// The living sky takes the photo's state for a moment, is pictured, and goes back to its own.
public sealed partial class PhotoEditorTab
{
    // Until all that fades or is loaded stands in the sky; names and places of objects are there sooner.
    private const float SettleSeconds = 0.5f;
    private const float FindSeconds = 0.1f;

    private Routine? _routine;
    private bool _isDrawing;

    // The last picture that was drawn here. None while the photo is shown as it was opened.
    private Texture? _drawn;
    private PhotoMetadata? _opened;
    private PhotoMetadata? _pictured;

    private void ShowOpened()
    {
        _pictured = _opened = _photo!.Current;
        Picture.Show(_photo.Image!);
        Picture.SetActive(true);
        EndDrawn();
    }

    /// <summary>Shows a state of the history.</summary>
    private void ShowState(PhotoMetadata state)
    {
        if (state == _opened)
            ShowOpened();
        if (state == _pictured)
            Settings.Refresh(state.Metadata);
        else
            Draw(state, isNew: false);
    }

    /// <param name="isNew">The state joins the history with its picture.</param>
    private void Draw(PhotoMetadata state, bool isNew) => Work(Redraw(_photo!, state, isNew));

    private void Select(Vector2 place)
    {
        if (Free is { Current: { } state } photo)
            Work(Select(photo, state.Metadata, place));
    }

    private void Work(IEnumerator steps)
    {
        _routine = Run(Steps());

        IEnumerator Steps()
        {
            _isDrawing = true;
            try
            {
                yield return steps;
            }
            finally
            {
                _isDrawing = false;
            }
        }
    }

    private void StopDrawing()
    {
        Stop(_routine);
        _routine = null;
    }

    private IEnumerator Redraw(PhotoProvider photo, PhotoMetadata state, bool isNew)
    {
        var camera = state.Metadata.Ar.ARMode ? photo.ArImage : null;
        Texture? picture;
        using (new PhotoSky(state.Metadata, photo.Image!.Width, photo.Image.Height))
        using (new CameraGround(camera, photo.SkyMask))
        {
            yield return Wait.Seconds(SettleSeconds);
            picture = ServiceInitializer.Instance<ICaptureScreenshotManager>()?.CaptureSky(false, false, camera).Sky;
        }

        if (picture == null)
        {
            PhotoNotices.Tell("PHOTO_NOT_TAKEN", Settings);
        }
        else
        {
            Picture.Show(picture);
            EndDrawn();
            (_drawn, _pictured) = (picture, state);
            if (isNew)
                photo.AddToCache(state);
        }

        Settings.Refresh(photo.Current!.Metadata);
    }

    /// <summary>Marks what was clicked, or nothing when it was marked before.</summary>
    private IEnumerator Select(PhotoProvider photo, FullMetadata metadata, Vector2 place)
    {
        (SkyObjectType Type, int Id) found;
        using (new PhotoSky(metadata, photo.Image!.Width, photo.Image.Height))
        {
            yield return Wait.Seconds(FindSeconds);
            found = MetadataConstructor.ChangeSelection(place);
        }

        if (found == (metadata.Other.SelectedType, metadata.Other.SelectedId))
            yield break;
        (metadata.Other.SelectedType, metadata.Other.SelectedId) = found;
        metadata.Timelapse.HasCurve &= MetadataSettingsTables.SupportedCurves(metadata).Contains(metadata.Timelapse.CurveType);
        yield return Redraw(photo, new(metadata), isNew: true);
    }

    private void EndDrawn()
    {
        _drawn?.Dispose();
        _drawn = null;
    }
}
