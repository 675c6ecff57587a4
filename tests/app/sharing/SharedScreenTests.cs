using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Each screen is shared as it stands.</summary>
public sealed class SharedScreenTests(SharingProgram program) : ShareTest(program)
{
    [Fact]
    public void A_card_goes_to_the_clipboard_into_a_file_and_into_a_letter()
    {
        var chosen = Path.Combine(Folders.Cache, "a b#%ü", "mine.png");
        SaveDialog.Opener = suggestion =>
        {
            Assert.Equal(Path.Combine(Pictures, "Jupiter.png"), suggestion);
            return Task.FromResult(new SaveAnswer(true, chosen));
        };
        var letter = FakeMailProgram();
        var rows = OpenSheet();

        // Left by "Cancel", some desktops' dialogs answer with an empty name.
        (var mine, chosen) = (chosen, "");
        Program.Click(rows[2]);
        Program.Step(10);
        Assert.Equal((true, ""), (rows[2].MouseControl, rows[2].State.Text));
        chosen = mine;

        Press(rows[0], "Copied");
        var copied = Input.CopiedPicture!.Png;
        using (var picture = Texture.Decode(copied))
            Assert.Equal((1024, 1024), (picture!.Width, picture.Height));
        Press(rows[1], "Copied");
        Assert.Equal((true, ""), (Input.CopiedPicture == null, rows[0].State.Text));
        Assert.EndsWith("#astronomy", Input.Clipboard);
        Press(rows[2], "Saved");
        Assert.Equal(copied, File.ReadAllBytes(chosen));

        // Whoever types a name of his own may leave out the ending.
        chosen = Path.Combine(Folders.Cache, "a b#%ü", "Jupiter 23.40");
        Program.Click(rows[2]);
        Program.Until(() => File.Exists(chosen + ".png") && rows[2].MouseControl);

        // A file stands where the next folder should.
        chosen = Path.Combine(chosen + ".png", "more.png");
        Program.Click(rows[2]);
        Program.Until(() => rows[2].State.Text == "Didn’t work");
        Assert.Equal("The picture wasn’t saved. Nothing can be written there.", SceneObject.FindAny<AlertShare>()!.Text);
        Press(rows[3], "Opened");
        var arguments = File.ReadAllLines(letter);
        Assert.Equal("--utf8", arguments[0]);
        var attached = arguments[Array.IndexOf(arguments, "--attach") + 1];
        Assert.Equal("Jupiter.png", Path.GetFileName(attached));

        Assert.Empty(Ends);
        Done();
        Assert.Equal([(SharingMode.Activity, SharingResult.Success)], Ends);

        // The letter may not be sent yet when another card of the same planet is shared.
        Program.Open(new ObjectInfoCardState(Program.Planet(5), NavigationSource.Sky) { TabName = "1" });
        OpenSheet();
        Assert.Equal(copied, File.ReadAllBytes(attached));
        Done();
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
        Program.Until(() => hasZones);
        Program.Open(new EventVisibilityMapPanelState(eclipse, NavigationSource.Button));
        var map = Assert.IsType<EventVisibilityMapPanel>(ServiceInitializer.Instance<NavigationManager>()!.TopPanel);
        Program.Step(60);
        Program.Click(SceneObject.FindAny<FloatingButton>()!);
        Program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        Assert.False(map.MapGestures);
        Program.Save("preview-map");
        Program.Press(Key.Escape);
        Program.Until(() => IsNoDialogThere);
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
            Program.Open(screen);
            Program.Step(120);
            Program.Click(SceneObject.FindAny<FloatingButton>()!);
            Program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
            Assert.Equal(title, watch.Title);
            Program.Save("preview-" + title.Split(' ')[0]);
            Program.Press(Key.Escape);
            Program.Until(() => IsNoDialogThere);
        }
        watch.SceneObject.Destroy();
    }

    /// <summary>As large as the window, without what only guides the eye there; afterwards that is back.</summary>
    [Fact]
    public void The_path_of_an_object_is_shared_over_the_own_horizon()
    {
        Program.Back();
        ServiceInitializer.Instance<ISelector>()!.Select(Program.Planet(5), SharingProgram.Now, true);
        Program.Step(200);
        var (bar, captions, mark) = (SceneObject.FindAny<MainButtonsBar>()!, SceneObject.FindAny<CaptionsScript>()!, SceneObject.FindAny<SelectionScript>()!);
        bar.PhotoButton.OnButtonClick!(bar.PhotoButton);
        Program.Until(() => ServiceInitializer.Instance<ISkyCurveManager>()!.State == SkyCurveState.Ready);
        Program.Step(60);
        bar.ShareButton.OnButtonClick!(bar.ShareButton);
        Assert.True(captions.IsSelectedObjectCaptionHidden);
        Program.Until(() => SceneObject.FindAny<AlertSharingSkyCurve>() is { IsOpened: true });
        Program.Save("preview-curve");
        var file = Path.Combine(Paths.TemporaryCachePath, "sharing", "tavoroimage.png");
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.Copy(file, Path.Combine(folder, "share-curve.png"), overwrite: true);
        using (var picture = Texture.Decode(File.ReadAllBytes(file)))
            Assert.Equal((1280, 800), (picture!.Width, picture.Height));
        Program.Press(Key.Escape);
        Program.Until(() => IsNoDialogThere);
        Assert.Equal((false, 1f), (captions.IsSelectedObjectCaptionHidden, mark.MarkAlpha));
        ServiceInitializer.Instance<ISkyCurveManager>()!.ResetCurve();
        Program.Step(5);
    }

    /// <summary>Sees each card: some go within the frames of the click, as soon as their picture is taken.</summary>
    private sealed class TitleWatch : Component
    {
        public string? Title { get; private set; }

        protected override void OnLateUpdate() => Title = SceneObject.FindAny<BaseSharing>()?.Title.Text ?? Title;
    }
}
