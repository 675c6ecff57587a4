/*
 * Drives the whole program on a stage, from a held mouse button to a stored photo, its viewer and
 * the gallery. The constructor starts the program anew for each test, sets the sky's time and
 * looks at Mars. The tests then send touches, clicks and keys, step the frames on and compare the
 * screens with what the photo store holds. Nothing moves between steps, so whatever needs time
 * must be given frames before it is checked. The private steps of the long test share one program
 * and build on what the step before has left.
 */
using System.Numerics;
using Ostrel.Interface.Gallery;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Photographs a winter evening's sky, with Mars in its middle, and looks at the photos.</summary>
public sealed class TakingTests : IDisposable
{
    /// <summary>
    /// A Julian date: 0.847222 of a day after midnight is 73199.98 seconds, just short of 20:20.
    /// That is why a date shown further down ends in 20:19:59.
    /// </summary>
    private const double Evening = 2460688.347222;
    private const int Pollux = 37826;

    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly PhotoAnimationsController _photos;
    private readonly IDataProvider _store;
    private readonly NavigationManager _navigation;

    public TakingTests()
    {
        UsualStart.Load();
        // The controller and the services below are taken with a null-forgiving mark, so both
        // scenes and the viewer have to be there first.
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        _photos = SceneObject.FindAny<PhotoAnimationsController>()!;
        (_store, _navigation) = (ServiceInitializer.Instance<IDataProvider>()!, ServiceInitializer.Instance<NavigationManager>()!);
        Sky.TimeProvider.Jd = Evening;
        _stage.Step(2);
        var mars = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, 4)!;
        // The photos' metadata are later compared with this direction and this time, so the view
        // gets sixty frames to arrive.
        Viewer.LookAt(mars.GetDirection(Viewer, Evening, Sky.Navigator));
        _stage.Step(60);
    }

    private static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;
    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The order matters. The failure to store needs a path where no folder has been made yet, and
    /// the deletion in between is needed because Take expects its photo to be the sole one in the
    /// store.
    /// </summary>
    [Fact]
    public void From_the_held_button_to_the_empty_gallery()
    {
        OffersItselfToWhoPicturesTheScreen();
        SaysThatItCannotStore();
        TakesTheSkyAlone();
        _store.Delete(_store.GetPhotoIds()[0]);
        LikesCopiesAndDeletes();
    }

    /// <summary>It waits while the sky is seen in which its photo was taken.</summary>
    [Fact]
    public void A_viewer_that_waits_comes_up_with_the_new_photo()
    {
        var first = Take();
        Click(_photos.Preview);
        Settle();
        var viewer = (PhotoView)_navigation.TopPanel!;
        Click(viewer.PictureTab.InfoButton);
        _stage.Step(30);

        // Without its files it leads nowhere, least of all to the year of no date.
        var folder = DataHelper.PhotoFolderPath(first);
        // The photo stays in the viewer while its folder is away, so the button can be clicked but
        // finds no metadata.
        Directory.Move(folder, folder + "_");
        Click(viewer.PictureTab.Info.InSkyButton);
        _stage.Step(30);
        // The viewer has to stay open and the time has to stay within a day of the evening.
        Assert.Equal((false, true), (viewer.IsMinimized, Math.Abs(Sky.TimeProvider.Jd - Evening) < 1));
        Directory.Move(folder + "_", folder);
        Click(viewer.PictureTab.Info.InSkyButton);
        Settle();
        _stage.Step(90);
        Assert.Equal((true, first), (viewer.IsMinimized, viewer.PictureTab.Strip.CurrentPictureID));

        // Keys mean the sky by now, not the photo below.
        foreach (var key in new[] { Key.Delete, Key.Return })
        {
            // Delete would otherwise bring up an alert and Return the editor, as neither may
            // appear here.
            _stage.Press(key);
            _stage.Step(30);
            Assert.Equal((null, null), (SceneObject.FindAny<Alert>(), viewer.EditorTab));
        }

        // Take can't be used for the second photo, since it fails when the store holds more than
        // one.
        Hold(new(500, 500), 1.5);
        Assert.True(_stage.StepUntil(() => _photos.Preview.IsAnimating, 60));
        _stage.Lift(1);
        _stage.Step(60);
        // This click brings the minimized viewer up again.
        _stage.Click(Screen.Width * 0.75f, 60);
        Settle();
        Assert.Equal((false, _store.GetPhotoIds()[1]), (viewer.IsMinimized, viewer.PictureTab.Strip.CurrentPictureID));
        // The strip knows the new ID at once, but its picture may come some frames later, so this
        // one is waited for.
        Assert.True(_stage.StepUntil(() => viewer.PictureTab.Strip.CurrentPicture.ImageId == _store.GetPhotoIds()[1]));
    }

    /// <summary>It is stored without a word: a flash would cover what the user reads by then.</summary>
    [Fact]
    public void A_photo_does_not_flash_over_a_panel_that_has_opened_meanwhile()
    {
        // Holds until the ring has run its course, and no longer: the panel must open after the
        // photo was begun but before it is shown.
        Hold(new(500, 500), 0.5);
        while (_photos.Wheel.IsAnimating)
            _stage.Step();
        _stage.Lift(1);
        // No frame passes between lifting and opening, which leaves the photo no chance to flash
        // first.
        _navigation.Open(new HelpMenuState(NavigationSource.Button));
        // Ends on either outcome. If the flash did start, the first round of the loop below
        // catches it.
        Assert.True(_stage.StepUntil(() => _photos.IsAnimating || _store.GetPhotoIds().Count > 0, 60));
        for (var frame = 0; frame < 60; frame++)
        {
            Assert.False(_photos.IsAnimating);
            _stage.Step();
        }

        Assert.IsType<HelpMenu>(_navigation.TopPanel);
    }

    /// <summary>Whoever has photographed the space station wants that evening back, though nobody knows any more where the station was.</summary>
    [Fact]
    public void The_sky_of_an_old_photo_is_that_of_its_day_whatever_was_chosen_in_it()
    {
        // The clock is set to a day for which the station's orbit is known. The next check guards
        // that, as the test would prove little with a station that has no place even now.
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        var station = (Satellite)ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Satellite, 25544)!;
        Assert.NotNull(station.ValidInterval(TimeUtils.GetNowJD()));
        // The metadata are made while the sky still shows the evening. The station is then entered
        // by hand as what was chosen, so that going back has to deal with both.
        var photo = MetadataConstructor.CreateMetadata();
        (photo.Other.SelectedType, photo.Other.SelectedId) = (station.Type, station.Id);
        using var picture = new Texture(64, 64, PixelFormat.Rgb8);
        var storing = _store.CreatePhoto(picture, null, photo, 16, 16);
        Assert.True(_stage.StepUntil(() => storing.IsCompleted));
        // Leaves the evening, or the check after the click would hold without the button doing
        // anything.
        Sky.TimeProvider.Now = true;
        _navigation.Open(new PhotoViewState(NavigationSource.Button, "test", 0));
        Settle();
        var viewer = (PhotoView)_navigation.TopPanel!;
        Click(viewer.PictureTab.InfoButton);
        Click(viewer.PictureTab.Info.InSkyButton);
        Settle();
        // A thousandth of a day is 86 seconds, room enough for a clock that runs on during the
        // steps.
        Assert.Equal(Evening, Sky.TimeProvider.Jd, 1e-3);

        // So does a reminder that was missed.
        Sky.TimeProvider.Now = true;
        ServiceInitializer.Require<INotificationProvider>().SelectNotification(new("Pass", new(Evening, new Location(), AstronomyTimeZoneInfo.Utc), station,
            NotificationType.Object_Rise));
        _stage.Step(60);
        Assert.Equal(Evening, Sky.TimeProvider.Jd, 1e-3);

        // Chosen by itself it is seen now.
        ServiceInitializer.Require<ISelector>().Select(station);
        // Selected without a date, the station must not change the time, which the reminder had
        // set to the evening, by luck: the check wants the running present and the station itself.
        _stage.Step(60);
        Assert.Equal((true, station), (Sky.TimeProvider.Now, ServiceInitializer.Require<ISelector>().Selection!.SelectedObject));
    }

    private void OffersItselfToWhoPicturesTheScreen()
    {
        _stage.Press(Key.Print);
        _stage.Step(20);
        Assert.Equal("Hold the mouse button on the sky to take a photo without the controls.", SceneObject.FindAny<InfoNotice>()?.Message);
        // The notice has to be gone before the next step, which expects to find exactly one.
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<InfoNotice>() == null, 60));
    }

    private void SaysThatItCannotStore()
    {
        // Where the folder should be, there is a file.
        var (errors, notices) = (new List<string>(), new List<InfoNotice>());
        Log.Written += Keep;
        // A file of that name keeps the folder from being created, so storing fails on any
        // platform.
        File.WriteAllText(DataHelper.RootFolderPath, "");
        Hold(new(500, 500), 1.5);
        // The failure is awaited through the log, with the button still held.
        Assert.True(_stage.StepUntil(() => errors.Count > 0, 60));
        _stage.Lift(1);
        _stage.Step(20);
        Save("not-stored");
        SceneObject.FindAll(notices);
        Assert.Equal((Localization.Localize("PHOTO_NOT_STORED"), false), (Assert.Single(notices).Message, _photos.IsAnimating));
        // One failure is reported once, not again with each frame or retry.
        Assert.Single(errors);
        // The handler and the file have to go before the next step, which stores for real and
        // would otherwise fail as well.
        Log.Written -= Keep;
        File.Delete(DataHelper.RootFolderPath);
        ServiceInitializer.Instance<IInfoNoticeController>()!.Hide(InfoNoticeType.MainScreen, notices[0].Message, true);
        _stage.Step(30);

        void Keep(LogLevel level, string line, string? _) => errors.AddRange(level == LogLevel.Error ? [line] : []);
    }

    private void TakesTheSkyAlone()
    {
        // A slow click is a click, also on top of the ring.
        var star = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, Pollux)!;
        // The point is counted from the middle of the screen, so half of its 1280 by 800 is added
        // below to get the place of the touch.
        var place = Viewer.WorldToScreenCenteredPoint(star.GetDirection(Viewer, Evening, Sky.Navigator));
        // 0.4 seconds are 24 frames, short enough to count as a click when the button is lifted.
        Hold(new((float)place.X + 640, (float)place.Y + 400), 0.4);
        _stage.Lift(1);
        _stage.Step(30);
        var selection = ServiceInitializer.Instance<ISelector>()!.Selection!;
        Assert.Equal(Pollux, selection.SelectedObject?.Id);
        selection.SelectedObject = null;
        _stage.Step(30);

        // Early, or with a hand that moves, nothing comes of it.
        Hold(new(500, 500), 0.9);
        Assert.True(_photos.Wheel.IsAnimating);
        Save("ring");
        _stage.Lift(1);
        _stage.Step(60);
        // The finger moves by 21 pixels after 30 frames and then stays down for 100 more. That is
        // longer than a photo takes, so only the movement can have prevented it.
        Hold(new(500, 500), 0.5);
        _stage.Touch(1, new(521, 500));
        _stage.Step(100);
        _stage.Lift(1);
        _stage.Step(60);
        Assert.Empty(_store.GetPhotoIds());

        var id = Take();
        // Lifting the button after a photo must not count as a click that selects what lies below.
        Assert.Null(selection.SelectedObject);
        // The tolerance of 0.0001 days is about 8.6 seconds.
        Assert.Equal(2460688.3472, _store.LoadMetadata<GeneralMetadata>(id).Jd, 0.0001);

        // Pushed to the left it leaves, and frees its picture.
        var preview = _photos.Preview.ScreenMiddle;
        _stage.Pull(preview, preview - new Vector2(100, 0), 5, 0);
        _stage.Step(40);
        Assert.False(_photos.IsAnimating);
    }

    private void LikesCopiesAndDeletes()
    {
        // The flying picture leads to its photo.
        var first = Take();
        Click(_photos.Preview);
        Settle();
        var viewer = Assert.IsType<PhotoView>(_navigation.TopPanel);
        Assert.True(_stage.StepUntil(() => viewer.PictureTab.Strip.CurrentPicture.ImageId == first));
        _stage.Step(2);
        Save("viewer");
        Click(viewer.PictureTab.Buttons.LikeOffButton);
        Click(viewer.PictureTab.Buttons.Duplicate);
        Assert.True(_stage.StepUntil(() => _store.GetPhotoIds().Count == 2));
        var copy = _store.GetPhotoIds()[1];
        // The strip goes to the copy by itself. The copy is stored after the original, hence the
        // index 1.
        Assert.True(_stage.StepUntil(() => viewer.PictureTab.Strip.CurrentPictureID == copy));
        _stage.Step(60);
        // The original was liked before it was copied, yet the copy starts without the mark.
        Assert.Equal((true, false), (_store.LoadMetadata<OtherMetadata>(first).IsFavorite, _store.LoadMetadata<OtherMetadata>(copy).IsFavorite));
        var notices = ServiceInitializer.Instance<IInfoNoticeController>()!;
        Assert.True(notices.IsShowing);
        _stage.Press(Key.Left);
        _stage.Step(60);
        // Moving on to another photo also puts away the notice about the copy.
        Assert.Equal((first, false), (viewer.PictureTab.Strip.CurrentPictureID, notices.IsShowing));

        // With the keyboard on a button too, and that stays.
        var root = SceneObject.FindAny<BaseInterface>()!;
        root.LeadKeyboardTo(viewer.PictureTab.Buttons.Share);
        _stage.Press(Key.Right);
        _stage.Step(60);
        Assert.Equal(copy, viewer.PictureTab.Strip.CurrentPictureID);
        Assert.Same(viewer.PictureTab.Buttons.Share, root.KeyboardControl);

        // The gallery has both, and goes on after a photo was deleted.
        _navigation.Back();
        Settle();
        _navigation.Open(new PhotoGalleryViewState(NavigationSource.Button));
        Settle();
        _stage.Step(40);
        Save("gallery");
        var gallery = (PhotoGalleryView)_navigation.TopPanel!;
        Assert.Equal([(first, true), (copy, false)], Cells().Select(cell => (cell.ImageId, cell.IsSpecial)));
        Assert.Equal(199, Cells()[0].PixelSize.X);
        // Counted with the gallery at rest. Opening a photo and coming back three times must end
        // with the same numbers, or a picture has been left behind each time.
        var (textures, targets) = (Texture.Living, RenderTarget.InUse);
        for (var time = 0; time < 3; time++)
        {
            Click(Cells()[1]);
            Settle();

            // A click on the photo hides all that lies over it, in this screen only.
            Click(viewer.PictureTab.Strip);
            Assert.True(SceneObject.FindAny<NavigationView>()!.BorderMax.Y < 0);
            _navigation.Back();
            Settle();
            Assert.True(_stage.StepUntil(() => SceneObject.FindAny<NavigationView>()!.BorderMax.Y == 0, 1));
            // The cells may get their textures some frames after the transition, and counting
            // before that would compare too few.
            Assert.True(_stage.StepUntil(() => Array.TrueForAll(Cells(), cell => cell.Texture != null)));
            Assert.Equal((textures, targets), (Texture.Living, RenderTarget.InUse));
        }

        Click(Cells()[1]);
        Settle();
        viewer = (PhotoView)_navigation.TopPanel!;
        _stage.Press(Key.Delete);
        _stage.Step(30);
        // Delete just asks. Return confirms, after the alert has had half a second to appear.
        _stage.Press(Key.Return);
        _stage.Step(60);
        Assert.Equal([first], _store.GetPhotoIds());
        Assert.Equal(first, viewer.PictureTab.Strip.CurrentPictureID);

        // That sky again, from another one.
        (Sky.TimeProvider.Jd, Sky.LocationProvider.CurrentLocation) = (Evening + 300, new Location(-33.87, 151.21, 0));
        Click(viewer.PictureTab.InfoButton);
        _stage.Step(30);
        Save("viewer-info");
        Assert.Contains("January 12, 2025, 20:19:59", viewer.PictureTab.Info.DateText.Text);
        Click(viewer.PictureTab.Info.InSkyButton);
        Settle();
        // Three seconds for the view to swing round, as its direction is compared below.
        _stage.Step(180);
        Save("in-sky");
        Assert.Equal((2460688.3472, 51.48), (Math.Round(Sky.TimeProvider.Jd, 4), Math.Round(Sky.LocationProvider.CurrentLocation.Latitude, 2)));

        // Not without a word, and one that can be read: the place stays when the photo is long forgotten.
        Assert.StartsWith("Your place is now that of the photo: 51°", SceneObject.FindAny<InfoNotice>()?.Message, StringComparison.Ordinal);
        var middle = SkyUtils.WorldToRaDec(Viewer.Forward);
        Assert.InRange(Vector2.Distance(middle, _store.LoadMetadata<GeneralMetadata>(first).RaDec), 0, 0.01f);

        // Escape: back to the photo, to the gallery, which is empty in the end.
        _stage.Press(Key.Escape);
        Settle();
        _stage.Press(Key.Delete);
        _stage.Step(30);
        _stage.Press(Key.Return);
        _stage.Step(60);
        Assert.True(viewer.PictureTab.Message.SceneObject.Active);
        _stage.Press(Key.Escape);
        Settle();
        Save("gallery-empty");
        Assert.True(gallery.Hint!.SceneObject.Active);

        // Reads the cells anew at each call, because they change when a photo is deleted.
        GridSpritePicture[] Cells() => [.. gallery.GalleryList.GetItem(0, 0)!.SceneObject.Children.Select(child => child.Get<GridSpritePicture>()!)];
    }

    /// <summary>
    /// Takes a photo and returns its ID. The store must be empty before, as a second photo would
    /// make Assert.Single fail.
    /// </summary>
    private string Take()
    {
        Hold(new(500, 500), 1.5);
        Assert.True(_stage.StepUntil(() => _photos.Preview.IsAnimating, 60));
        _stage.Step(2);
        Save("flash");
        // Lifted only after the preview has begun, so the photo is taken by holding and not by
        // letting go.
        _stage.Lift(1);
        _stage.Step(60);
        Save("flown");
        return Assert.Single(_store.GetPhotoIds());
    }

    private void Settle() => _stage.ComeToRest(1, 2);

    /// <summary>
    /// The middle is read at the moment of the click, so the control must have stopped moving. Half
    /// a second follows for the program to respond.
    /// </summary>
    private void Click(Control control)
    {
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        _stage.Step(30);
    }

    /// <summary>
    /// Leaves the finger down: the caller has to lift it. Sixty steps make a second, so 1.5 gives
    /// 90 frames.
    /// </summary>
    private void Hold(Vector2 at, double seconds)
    {
        _stage.Touch(1, at);
        _stage.Step((int)(seconds * 60));
    }

    /// <summary>
    /// Writes a picture for people to look at, and nothing is compared with it. Without the
    /// variable it does nothing, and the folder it names must exist.
    /// </summary>
    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
