/*
 * Wires the buttons and carries out sharing, editing, marking, copying, deleting and showing in
 * the sky for the photo in the middle. Handlers take its id from `Free`, which is null while the
 * tab or the strip moves, and do nothing without it. Copying and deleting end later than the
 * click, so they check again that the photo still fits before they touch the list. `_copy` ties
 * the notice of a copy to its photo, and `LeaveCopy` takes that notice away.
 */
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What the buttons do with the photo in the middle. Nothing while anything moves.
public sealed partial class PhotoPictureTab
{
    private const string Copied = "PHOTO_VIEW_DUPLICATED";

    private List<string> _ids = [];
    private bool _isCopying;

    // The copy of which a notice speaks.
    private string? _copy;

    private string? Free => ProcessingAnimation || Strip.ProcessingAnimation ? null : CurrentId;

    private void ConnectButtons()
    {
        Buttons.Share.OnButtonClick = _ =>
        {
            if (Free is { } id)
                ShareClicked?.Invoke(id);
        };
        Buttons.Edit.OnButtonClick = _ => Edit();
        Buttons.Delete.OnButtonClick = _ => Delete();
        Buttons.Duplicate.OnButtonClick = _ => Duplicate();
        Buttons.Like = SetFavorite;
    }

    private void Edit()
    {
        if (Free == null)
            return;
        // Null matches no copy, so the notice goes even when the copy itself is in the middle.
        LeaveCopy(null);
        EditOpened?.Invoke(Strip.CenterIndex);
    }

    private void SetFavorite(bool on)
    {
        if (Free is not { } id || ServiceInitializer.Instance<IDataProvider>() is not { } store)
            return;
        try
        {
            // The whole record is loaded and one field changed, so the selected object stored in
            // it stays. `LikeOn` follows only after the save, and a failed one leaves it
            // untouched.
            store.SaveMetadata(id, store.LoadMetadata<OtherMetadata>(id) with { IsFavorite = on });
            Buttons.LikeOn = on;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            PhotoNotices.TellFailure(e, BottomBar);
        }
    }

    private async void Duplicate()
    {
        if (Free is not { } id || _isCopying || ServiceInitializer.Instance<IDataProvider>() is not { } store)
            return;
        // Kept to be compared by reference after the wait: if the tab has another list by then, or
        // the source has left this one, the copy stays on the disk but isn't added here.
        var ids = _ids;
        _isCopying = true;
        try
        {
            var copy = await store.DuplicatePhoto(id);
            if (!this.IsAlive() || ids != _ids || !ids.Contains(id))
                return;
            // The end is its place in order of time, since its id was made just now.
            ids.Add(copy);
            _copy = copy;
            Strip.MoveToEnd();
            PhotoNotices.Tell(Copied, BottomBar);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            PhotoNotices.TellFailure(e, BottomBar);
        }
        finally
        {
            _isCopying = false;
        }
    }

    /// <summary>The notice is true only as long as its photo is looked at.</summary>
    private void LeaveCopy(string? shown)
    {
        if (_copy == null || shown == _copy)
            return;
        _copy = null;
        PhotoNotices.Hide(Copied, immediately: true);
    }

    private void Delete()
    {
        if (Free is not { } id)
            return;
        ServiceInitializer.Instance<IPhotoEditorAlertController>()?.DeletePhoto(isAgreed =>
        {
            // The answer comes later than the click; if another photo is in the middle by then,
            // nothing is deleted.
            if (!isAgreed || ProcessingAnimation || CurrentId != id)
                return;
            _deletion.OnFinish = () =>
            {
                _deletion.OnFinish = null;
                Strip.CurrentPicture.SceneObject.LocalScale = System.Numerics.Vector3.One;
                // The index is looked up only now, as the list may have changed during the
                // animation. An id still in `_ids` afterwards means that the deletion failed.
                ImagesManager.Remove(_ids.IndexOf(id));
                if (_ids.Contains(id))
                    PhotoNotices.Tell("PHOTO_NOT_DELETED", BottomBar);
                if (_ids.Count == 0)
                    _isInfoOpen = false;
                ShowMessage();
            };
            _deletion.StartAnimation(1, 0, Curve.NonLinear, DeletionSeconds);
        });
    }

    /// <summary>Shows the living sky over the photo's place at its moment, with the same middle.</summary>
    private void OpenInSky()
    {
        if (Free is not { } id || ServiceInitializer.Instance<IDataProvider>() is not { } store || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;

        // One whose files are gone tells neither place nor time.
        if (!DataHelper.IsPhotoValid(id))
        {
            PhotoNotices.Tell("PHOTO_VIEW_UNREADABLE_MESSAGE", BottomBar);
            return;
        }

        var (general, other) = (store.LoadMetadata<GeneralMetadata>(id), store.LoadMetadata<OtherMetadata>(id));
        var hasMoved = PlaceVisit.MoveTo(MetadataConstructor.CreateLocation(general), sky.LocationProvider);

        // First, or a satellite that is chosen now would hold the clock to its own days. So would that of the photo, a week or two later.
        var isKept = ServiceInitializer.Instance<IObjects>()?.SkyObject(other.SelectedType, other.SelectedId)
            ?.LeavesClockAt(general.Jd, sky.TimeProvider.NowJd) != false;
        // Without such an object `isKept` is true, because null differs from false. Only an object
        // that answers false is dropped, and `default` takes the place of the stored selection.
        MetadataConstructor.ApplySelectObject(isKept ? other : default);
        sky.TimeProvider.Jd = general.Jd;
        // Place, selection and time are set by now; the camera and the notice wait until the panel
        // calls back.
        _navigationManager?.MinimizeTopPanel(() =>
        {
            (SkyCoreBase.Viewer as SkyViewer)?.SetObserverCamera(SkyUtils.RaDecToWorld(general.RaDec.X, general.RaDec.Y), general.Scale);
            if (hasMoved)
                PlaceVisit.Tell("PHOTO_PLACE_NOTICE");
        });
    }
}
