using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>From the click on "Share" to where the picture goes, in the running program.</summary>
public sealed class ShareFlowTests : IClassFixture<SharingProgram>, IDisposable
{
    private readonly SharingProgram _program;
    private readonly List<(SharingMode, SharingResult)> _ends = [];
    private readonly string _pictures = Folders.PicturesOfUser;

    public ShareFlowTests(SharingProgram program)
    {
        _program = program;
        Sharing.Instance.SharingFinished += OnFinished;
        var settings = ServiceInitializer.Instance<ISharingSettings>()!;
        (settings.AskedSaveToGallery.Value, settings.AgreeSaveToGallery.Value) = (true, false);
        program.Open(new ObjectInfoCardState(program.Planet(5), NavigationSource.Sky) { TabName = "0" });
    }

    private static ObjectInfoCard Card => Assert.IsType<ObjectInfoCard>(ServiceInitializer.Instance<NavigationManager>()!.TopPanel);
    private static AlertManager Dialogs => SceneObject.FindAny<AlertManager>()!;
    private static bool IsDialogOpen => Dialogs.IsAnyOpened() && !Dialogs.IsAnyAnimating();
    private static bool IsNoDialogThere => !Dialogs.IsAnyOpened() && !Dialogs.IsAnyAnimating();

    public void Dispose()
    {
        Sharing.Instance.SharingFinished -= OnFinished;
        SaveDialog.Opener = static _ => Task.FromResult(default(SaveAnswer));
        MailProgram.Command = null;
        _program.Back();
    }

    [Fact]
    public void A_card_goes_to_the_clipboard_into_a_file_and_into_a_letter()
    {
        var chosen = Path.Combine(Folders.Cache, "a b#%ü", "mine.png");
        SaveDialog.Opener = suggestion =>
        {
            Assert.Equal(Path.Combine(_pictures, "Jupiter.png"), suggestion);
            return Task.FromResult(new SaveAnswer(true, chosen));
        };
        var letter = FakeMailProgram();
        var rows = OpenSheet();

        // Left by "Cancel", some desktops' dialogs answer with an empty name.
        (var mine, chosen) = (chosen, "");
        _program.Click(rows[2]);
        _program.Step(10);
        Assert.Equal((true, ""), (rows[2].MouseControl, rows[2].state.Text));
        chosen = mine;

        Press(rows[0], "Copied");
        var copied = Input.CopiedPicture!.Png;
        using (var picture = Texture.Decode(copied))
            Assert.Equal((1024, 1024), (picture!.Width, picture.Height));
        Press(rows[1], "Copied");
        Assert.Equal((true, ""), (Input.CopiedPicture == null, rows[0].state.Text));
        Assert.EndsWith("#astronomy", Input.Clipboard);
        Press(rows[2], "Saved");
        Assert.Equal(copied, File.ReadAllBytes(chosen));

        // Who types a name of his own may leave out the ending.
        chosen = Path.Combine(Folders.Cache, "a b#%ü", "Jupiter 23.40");
        _program.Click(rows[2]);
        _program.Until(() => File.Exists(chosen + ".png") && rows[2].MouseControl);

        // A file stands where the next folder should.
        chosen = Path.Combine(chosen + ".png", "more.png");
        _program.Click(rows[2]);
        _program.Until(() => rows[2].state.Text == "Didn’t work");
        Assert.Equal("The picture wasn’t saved. Nothing can be written there.", SceneObject.FindAny<AlertShare>()!.Text);
        Press(rows[3], "Opened");
        var arguments = File.ReadAllLines(letter);
        Assert.Equal("--utf8", arguments[0]);
        var attached = arguments[Array.IndexOf(arguments, "--attach") + 1];
        Assert.Equal("Jupiter.png", Path.GetFileName(attached));

        Assert.Empty(_ends);
        Done();
        Assert.Equal([(SharingMode.Activity, SharingResult.Success)], _ends);

        // The letter may not be sent yet when another card of the same planet is shared.
        _program.Open(new ObjectInfoCardState(_program.Planet(5), NavigationSource.Sky) { TabName = "1" });
        OpenSheet();
        Assert.Equal(copied, File.ReadAllBytes(attached));
        Done();
    }

    [Fact]
    public void Who_leaves_at_any_point_has_shared_nothing_and_can_begin_again()
    {
        _program.Click(Card._header.shareButton!);
        _program.Until(() => SceneObject.FindAny<AlertSharingPicture>() != null);

        // Its first frame shows nothing of it: it drops in from above.
        var preview = SceneObject.FindAny<AlertSharingPicture>()!;
        Assert.True(preview.boxControl!.ScreenMiddle.Y > Screen.Height);
        _program.Until(() => preview.IsOpened);
        _program.Press(Key.Escape);
        _program.Until(() => IsNoDialogThere);
        Assert.Empty(_ends);

        OpenSheet();
        _program.Press(Key.Escape);
        _program.Until(() => _ends.Count > 0);
        Assert.Equal([(SharingMode.Activity, SharingResult.UserCancelled)], _ends);
        Assert.False(Directory.Exists(_pictures) && Directory.EnumerateFiles(_pictures).Any());

        // Gone while the card is made: no preview comes.
        _program.Click(Card._header.shareButton!);
        ServiceInitializer.Instance<NavigationManager>()!.Back();
        _program.Step(150);
        Assert.True(IsNoDialogThere);
        _program.Open(new ObjectInfoCardState(_program.Planet(5), NavigationSource.Sky) { TabName = "0" });
        OpenSheet();
        Done();
    }

    /// <summary>Escape takes back the last thing, which is the click on "Share": at once, and while the preview reads the picture.</summary>
    [Fact]
    public void Escape_before_the_preview_is_there_leaves_the_card_open()
    {
        var (card, picture) = (Card, Path.Combine(Paths.TemporaryCachePath, "sharing", "tavoroimage.png"));
        foreach (var isLate in (ReadOnlySpan<bool>)[false, true])
        {
            if (File.Exists(picture))
                File.Delete(picture);
            _program.Click(card._header.shareButton!);
            if (isLate)
                _program.Until(() => File.Exists(picture));
            _program.Press(Key.Escape);
            _program.Until(() => File.Exists(picture));
            _program.Step(60);
            Assert.Equal((card, true), (ServiceInitializer.Instance<NavigationManager>()!.TopPanel, IsNoDialogThere));
        }

        OpenSheet();
        Done();
    }

    /// <summary>Where a picture can't be written the user learns it, and the next one works.</summary>
    [Fact]
    public void A_cache_folder_may_go_or_refuse()
    {
        Directory.Delete(Paths.TemporaryCachePath, recursive: true);
        OpenSheet();
        Done();

        var folder = Path.Combine(Paths.TemporaryCachePath, "sharing");
        Directory.Delete(folder, recursive: true);
        File.WriteAllText(folder, "");
        OpenSheet();
        Done();

        // The file that serves instead can't be written either.
        var instead = Path.Combine(Paths.TemporaryCachePath, "screenshot.png");
        File.Delete(instead);
        Directory.CreateDirectory(instead);
        _program.Click(Card._header.shareButton!);
        _program.Until(() => IsDialogOpen);
        Assert.Null(SceneObject.FindAny<AlertSharingPicture>());
        _program.Save("not-saved");
        _program.Press(Key.Escape);
        _program.Until(() => IsNoDialogThere);

        Directory.Delete(instead);
        File.Delete(folder);
        OpenSheet();
        Done();
    }

    /// <summary>A card that can't be made is told, and the next one works. What a screen shows can always be made.</summary>
    [Fact]
    public void One_card_that_fails_ends_no_sharing()
    {
        var manager = ServiceInitializer.Instance<ICaptureScreenshotManager>()!;
        var sirius = SharingProgram.Objects.SkyObject(SkyObjectType.Star, 32349)!;
        bool? isMade = null;

        // It has no graph of its magnitude, and throws with each layout.
        manager.Capture(new SharingObjectInfoCardState(sirius, SharingProgram.Now, "1", "1", false), (success, _, _, _, _, _) => isMade = success);
        _program.Until(() => isMade != null);
        Assert.False(isMade);
        _program.TakeFailures();

        // The card keeps the tab that was chosen for a planet, and shows the altitude.
        _program.Open(new ObjectInfoCardState(sirius, NavigationSource.Sky) { TabName = "1", FiguresTabName = "1" });
        OpenSheet();
        Done();
    }

    /// <summary>In a narrow window, where it stands over its texts.</summary>
    [Fact]
    public void Two_clicks_in_a_hurry_open_one_preview()
    {
        _program.Resize(500, 900);
        _program.Step(40);
        var button = Card._header.shareButton!;
        button.OnButtonClick!(button);
        button.OnButtonClick!(button);
        _program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        var previews = new List<AlertSharingPicture>();
        SceneObject.FindAll(previews);
        Assert.Equal("Sharing", Assert.Single(previews).type);
        _program.Save("preview-narrow");
        _program.Press(Key.Escape);
        _program.Until(() => IsNoDialogThere);
        _program.Step(150);
        Assert.True(IsNoDialogThere);
        _program.Resize(1280, 800);
        _program.Step(40);
    }

    /// <summary>By the round button, as it lies under the user's hand; afterwards it can be dragged on.</summary>
    [Fact]
    public void A_map_is_shared_as_it_stands()
    {
        var jd = TimeUtils.GetNowJD() + (new DateTime(2027, 8, 2) - WallClock.Utc.Date).TotalDays;
        var eclipse = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(jd - 1, 3, false)
            .First(static it => it.Type == CalendarEventType.TotalSolarEclipse);

        // As its card does, before it offers the map.
        var hasZones = false;
        EventVisibilityMapDownloader.DownloadSvg(eclipse, (saved, _) => hasZones = saved);
        _program.Until(() => hasZones);
        _program.Open(new EventVisibilityMapPanelState(eclipse, NavigationSource.Button));
        var map = Assert.IsType<EventVisibilityMapPanel>(ServiceInitializer.Instance<NavigationManager>()!.TopPanel);
        _program.Step(60);
        _program.Click(SceneObject.FindAny<FloatingButton>()!);
        _program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        Assert.False(map.MapGestures);
        _program.Save("preview-map");
        _program.Press(Key.Escape);
        _program.Until(() => IsNoDialogThere);
        Assert.True(map.MapGestures);
    }

    /// <summary>By the round button too.</summary>
    [Fact]
    public void Calendar_and_tonight_are_shared_as_they_stand()
    {
        var watch = new SceneObject("Watch").Add<TitleWatch>();
        foreach (var (screen, title) in ((IPanelState, string)[])[(new CalendarPanelState("1", NavigationSource.Menu), "THE MOON"),
            (new VisibleTonightViewState(NavigationSource.Menu, DirectionSelectionStatus.None, default, default, false), "VISIBLE IN THE SKY")])
        {
            _program.Open(screen);
            _program.Step(120);
            _program.Click(SceneObject.FindAny<FloatingButton>()!);
            _program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
            Assert.Equal(title, watch.Title);
            _program.Save("preview-" + title.Split(' ')[0]);
            _program.Press(Key.Escape);
            _program.Until(() => IsNoDialogThere);
        }
        watch.SceneObject.Destroy();
    }

    /// <summary>As large as the window, without what only guides the eye there; afterwards that is back.</summary>
    [Fact]
    public void The_path_of_an_object_is_shared_over_the_own_horizon()
    {
        _program.Back();
        ServiceInitializer.Instance<ISelector>()!.Select(_program.Planet(5), SharingProgram.Now, true);
        _program.Step(200);
        var (bar, captions, mark) = (SceneObject.FindAny<MainButtonsBar>()!, SceneObject.FindAny<CaptionsScript>()!, SceneObject.FindAny<SelectionScript>()!);
        bar.photoButton.OnButtonClick!(bar.photoButton);
        _program.Until(() => ServiceInitializer.Instance<ISkyCurveManager>()!.State == SkyCurveState.Ready);
        _program.Step(60);
        bar.shareButton.OnButtonClick!(bar.shareButton);
        Assert.True(captions.IsSelectedObjectCaptionHidden);
        _program.Until(() => SceneObject.FindAny<AlertSharingSkyCurve>() is { IsOpened: true });
        _program.Save("preview-curve");
        var file = Path.Combine(Paths.TemporaryCachePath, "sharing", "tavoroimage.png");
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.Copy(file, Path.Combine(folder, "share-curve.png"), overwrite: true);
        using (var picture = Texture.Decode(File.ReadAllBytes(file)))
            Assert.Equal((1280, 800), (picture!.Width, picture.Height));
        _program.Press(Key.Escape);
        _program.Until(() => IsNoDialogThere);
        Assert.Equal((false, 1f), (captions.IsSelectedObjectCaptionHidden, mark.MarkAlpha));
        ServiceInitializer.Instance<ISkyCurveManager>()!.ResetCurve();
        _program.Step(5);
    }

    /// <summary>After the first share that succeeded there is one question, whatever the answer.</summary>
    [Fact]
    public void Who_agrees_once_gets_pictures_straight_into_the_folder()
    {
        var settings = ServiceInitializer.Instance<ISharingSettings>()!;
        settings.AskedSaveToGallery.Value = false;
        Press(OpenSheet()[0], "Copied");
        Done();
        _program.Until(() => IsDialogOpen);
        _program.Press(Key.Return);
        _program.Until(() => IsNoDialogThere);
        Assert.True(settings.AskedSaveToGallery.Value && settings.AgreeSaveToGallery.Value);

        for (var i = 0; i < 2; i++)
        {
            _ends.Clear();
            Confirm();
            _program.Until(() => _ends.Count > 0);
            Assert.Equal([(SharingMode.Gallery, SharingResult.Success)], _ends);
            _program.Until(() => IsNoDialogThere);
        }

        // The other ways stay open.
        Press(OpenSheet(static dialog => dialog.buttonOther!)[0], "Copied");
        Done();

        Assert.Equal(["Jupiter (2).png", "Jupiter.png"], Directory.GetFiles(_pictures).Select(Path.GetFileName).Order(StringComparer.Ordinal));
        Directory.Delete(_pictures, recursive: true);

        // A file stands where the folder should.
        _ends.Clear();
        File.WriteAllText(_pictures, "");
        Confirm();
        _program.Until(() => IsDialogOpen);
        Assert.Equal([(SharingMode.Gallery, SharingResult.Error)], _ends);
        _program.Press(Key.Return);
        _program.Until(() => IsNoDialogThere);
        File.Delete(_pictures);
    }

    [Fact]
    public void A_letter_to_us_describes_the_computer_or_tells_that_there_is_no_mail_program()
    {
        var letter = FakeMailProgram();
        Dispatcher.Add(Write);
        _program.Until(() => _ends.Count > 0);
        var arguments = File.ReadAllLines(letter);
        Assert.Equal("us@example.org", arguments[^1]);
        Assert.Equal("support.txt", Path.GetFileName(arguments[Array.IndexOf(arguments, "--attach") + 1]));
        Assert.Contains("It stands still.", arguments);
        Assert.Contains(arguments, static line => line.StartsWith("Display Resolution: ", StringComparison.Ordinal) && !line.Contains("0x0"));

        MailProgram.Command = "/bin/false";
        Dispatcher.Add(Write);
        _program.Until(() => IsDialogOpen);
        Assert.Equal([(SharingMode.Email, SharingResult.Success), (SharingMode.Email, SharingResult.Error)], _ends);
        _program.Press(Key.Return);
        _program.Until(() => IsNoDialogThere);
        Assert.Contains("It stands still.", Input.Clipboard);

        static void Write() => Sharing.Instance.SendFeedback("us@example.org", "It stands still.", "");
    }

    /// <returns>A file with an argument a line, once a letter was opened.</returns>
    private static string FakeMailProgram()
    {
        var (program, letter) = (Path.Combine(Folders.Cache, "mail"), Path.Combine(Folders.Cache, "letter"));
        File.WriteAllText(program, $"#!/bin/sh\nprintf '%s\\n' \"$@\" > '{letter}'\n");
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        MailProgram.Command = program;
        return letter;
    }

    private void OnFinished(SharingMode mode, SharingResult result) => _ends.Add((mode, result));

    private void Confirm(Func<AlertSharingPicture, Button>? button = null)
    {
        _program.Click(Card._header.shareButton!);
        _program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        _program.Save("preview");
        var dialog = SceneObject.FindAny<AlertSharingPicture>()!;
        _program.Click(button?.Invoke(dialog) ?? dialog.buttonOk!);
    }

    private List<ShareRow> OpenSheet(Func<AlertSharingPicture, Button>? button = null)
    {
        Confirm(button);
        _program.Until(() => SceneObject.FindAny<AlertShare>() is { IsOpened: true });
        var rows = new List<ShareRow>();
        SceneObject.FindAny<AlertShare>()!.SceneObject.All(rows);
        return rows;
    }

    private void Press(ShareRow row, string answer)
    {
        _program.Click(row);
        _program.Until(() => row.state.Text.Length > 0);
        Assert.Equal(answer, row.state.Text);
    }

    private void Done()
    {
        _program.Save("sheet");
        _program.Click(SceneObject.FindAny<AlertShare>()!.buttonOk!);
        _program.Until(() => _ends.Count > 0 && SceneObject.FindAny<AlertShare>() == null);
    }

    /// <summary>Sees each card: some go within the frames of the click, as soon as their picture is taken.</summary>
    private sealed class TitleWatch : Component
    {
        public string? Title { get; private set; }

        protected override void OnLateUpdate() => Title = SceneObject.FindAny<BaseSharing>()?.title.Text ?? Title;
    }
}
