using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor;

// The living sky takes the photo's state for a moment, is pictured, and goes back to its own.
public sealed partial class PhotoEditorTab
{
    // Until all that fades or is loaded stands in the sky; names and places of objects are there sooner.
    private const float SettleSeconds = 0.5f;
    private const float FindSeconds = 0.1f;

    // On a slow machine these seconds would be over too soon: the light over the rim of the Sun is made anew every ten frames.
    private const int LeastFrames = 12;

    // As long at most the pictures of planets that have become larger, of the Moons along a curve, and the stars of a telescope are waited for.
    private const float GlobeSeconds = 5;

    private Routine? _routine;
    private bool _isDrawing;

    // The last picture that was drawn here. None while the photo is shown as it was opened.
    private Texture? _drawn;
    private PhotoMetadata? _opened;
    private PhotoMetadata? _pictured;

    /// <summary>Shows the photo with new pictures, which belong to the editor; without them as it was opened.</summary>
    private void TakePictures(PhotoProvider photo, PhotoMetadata state, Texture? drawn, Texture? whole)
    {
        var (drawnBefore, wholeBefore) = (_drawn, _whole);
        (_pictured, _drawn, _whole) = (state, drawn, whole);
        ShowPicture(photo);
        drawnBefore?.Dispose();
        wholeBefore?.Dispose();
    }

    private void ShowPicture(PhotoProvider photo) => Picture.Show((_isPainting ? _whole : null) ?? _drawn ?? photo.Image!);

    /// <summary>Shows a state of the history.</summary>
    private void ShowState(PhotoMetadata state)
    {
        ShowMask(state);
        if (state == _opened && !_isPainting)
            TakePictures(_photo!, state, null, null);
        if (state == _pictured || (_isPainting && state.HasSkyOf(_pictured)))
            Settings.Refresh(state.Metadata);
        else
            Draw(state, isNew: false);
    }

    /// <param name="isNew">The state joins the history with its picture.</param>
    private void Draw(PhotoMetadata state, bool isNew) => Work(Redraw(_photo!, state, isNew));

    private void Select(Vector2 place)
    {
        if (Free is { Current: { } state } photo)
            Work(Select(photo, state, place));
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
        var pictures = default((Texture? Sky, Texture? WithoutMask, Texture? Reality));
        ShowMask(state);
        using (new PhotoSky(state.Metadata, photo.Image!.Width, photo.Image.Height))
        using (new CameraGround(camera, HasMask ? _mask : null))
        {
            yield return Stands(SettleSeconds);
            if (ServiceInitializer.Instance<ICaptureScreenshotManager>() is { } capture)
                pictures = capture.CaptureSky(captureSkyWithoutMask: camera != null, captureAR: false, camera);
        }

        if (pictures.Sky == null)
        {
            PhotoNotices.Tell("PHOTO_NOT_TAKEN", Settings);
        }
        else
        {
            TakePictures(photo, state, pictures.Sky, pictures.WithoutMask);
            if (isNew)
                photo.AddToCache(state);
        }

        Settings.Refresh(photo.Current!.Metadata);
    }

    private static object Stands(float seconds)
    {
        var (time, frame, bodies) = (Clock.Game + seconds, Clock.Frame + LeastFrames, SceneObject.FindAny<SolarScript>());
        var (moons, stars) = (ServiceInitializer.Instance<CalendarMoonPhoto>(), SceneObject.FindAny<DeepStarMesh>());
        return Wait.Until(() =>
        {
            // Once they are there, globes take the place of discs within some frames.
            if ((bodies?.AwaitsGlobes == true || moons is { IsLoading: true } || stars?.IsAppearing == true) && Clock.Game < time + GlobeSeconds)
                frame = Clock.Frame + LeastFrames;
            return Clock.Game >= time && Clock.Frame >= frame;
        });
    }

    /// <summary>Marks what was clicked, or nothing when it was marked before.</summary>
    private IEnumerator Select(PhotoProvider photo, PhotoMetadata state, Vector2 place)
    {
        var metadata = state.Metadata;
        (SkyObjectType Type, int Id) found;
        using (new PhotoSky(metadata, photo.Image!.Width, photo.Image.Height))
        {
            yield return Stands(FindSeconds);
            found = MetadataConstructor.ChangeSelection(place);
        }

        if (found == (metadata.Other.SelectedType, metadata.Other.SelectedId))
            yield break;
        (metadata.Other.SelectedType, metadata.Other.SelectedId) = found;
        metadata.Timelapse.Layout = null;
        metadata.Timelapse.HasCurve &= MetadataSettingsTables.SupportedCurves(metadata).Contains(metadata.Timelapse.CurveType);
        yield return Redraw(photo, new(metadata, state.SkyMask), isNew: true);
    }
}
