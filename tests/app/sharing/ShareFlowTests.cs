using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Whoever shares comes to the end, or back.</summary>
public sealed class ShareFlowTests(SharingProgram program) : ShareTest(program)
{
    private static bool IsDialogOpen => Dialogs.IsAnyOpened() && !Dialogs.IsAnyAnimating();

    [Fact]
    public void Who_leaves_at_any_point_has_shared_nothing_and_can_begin_again()
    {
        Program.Click(Card.Header.ShareButton!);
        Program.Until(() => SceneObject.FindAny<AlertSharingPicture>() != null);

        // Its first frame shows nothing of it: it drops in from above.
        var preview = SceneObject.FindAny<AlertSharingPicture>()!;
        Assert.True(preview.BoxControl!.ScreenMiddle.Y > Screen.Height);
        Program.Until(() => preview.IsOpened);
        Program.Press(Key.Escape);
        Program.Until(() => IsNoDialogThere);
        Assert.Empty(Ends);

        OpenSheet();
        Program.Press(Key.Escape);
        Program.Until(() => Ends.Count > 0);
        Assert.Equal([(SharingMode.Activity, SharingResult.UserCancelled)], Ends);
        Assert.False(Directory.Exists(Pictures) && Directory.EnumerateFiles(Pictures).Any());

        // Gone while the card is made: no preview comes.
        Program.Click(Card.Header.ShareButton!);
        ServiceInitializer.Instance<NavigationManager>()!.Back();
        Program.Step(150);
        Assert.True(IsNoDialogThere);
        Program.Open(new ObjectInfoCardState(Program.Planet(5), NavigationSource.Sky) { TabName = "0" });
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
            Program.Click(card.Header.ShareButton!);
            if (isLate)
                Program.Until(() => File.Exists(picture));
            Program.Press(Key.Escape);
            Program.Until(() => File.Exists(picture));
            Program.Step(60);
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
        Program.Click(Card.Header.ShareButton!);
        Program.Until(() => IsDialogOpen);
        Assert.Null(SceneObject.FindAny<AlertSharingPicture>());
        Program.Save("not-saved");
        Program.Press(Key.Escape);
        Program.Until(() => IsNoDialogThere);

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
        Program.Until(() => isMade != null);
        Assert.False(isMade);
        Program.TakeFailures();

        // The card keeps the tab that was chosen for a planet, and shows the altitude.
        Program.Open(new ObjectInfoCardState(sirius, NavigationSource.Sky) { TabName = "1", FiguresTabName = "1" });
        OpenSheet();
        Done();
    }

    /// <summary>In a narrow window, where it stands over its texts.</summary>
    [Fact]
    public void Two_clicks_in_a_hurry_open_one_preview()
    {
        Program.Resize(500, 900);
        Program.Step(40);
        var button = Card.Header.ShareButton!;
        button.OnButtonClick!(button);
        button.OnButtonClick!(button);
        Program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        var previews = new List<AlertSharingPicture>();
        SceneObject.FindAll(previews);
        Assert.Equal("Sharing", Assert.Single(previews).Type);
        Program.Save("preview-narrow");
        Program.Press(Key.Escape);
        Program.Until(() => IsNoDialogThere);
        Program.Step(150);
        Assert.True(IsNoDialogThere);
        Program.Resize(1280, 800);
        Program.Step(40);
    }

    /// <summary>After the first share that succeeded there is one question, whatever the answer.</summary>
    [Fact]
    public void Who_agrees_once_gets_pictures_straight_into_the_folder()
    {
        var settings = ServiceInitializer.Instance<ISharingSettings>()!;
        settings.AskedSaveToGallery.Value = false;
        Press(OpenSheet()[0], "Copied");
        Done();
        Program.Until(() => IsDialogOpen);
        Program.Press(Key.Return);
        Program.Until(() => IsNoDialogThere);
        Assert.True(settings.AskedSaveToGallery.Value && settings.AgreeSaveToGallery.Value);

        for (var i = 0; i < 2; i++)
        {
            Ends.Clear();
            Confirm();
            Program.Until(() => Ends.Count > 0);
            Assert.Equal([(SharingMode.Gallery, SharingResult.Success)], Ends);
            Program.Until(() => IsNoDialogThere);
        }

        // The other ways stay open.
        Press(OpenSheet(static dialog => dialog.OtherButton!)[0], "Copied");
        Done();

        Assert.Equal(["Jupiter (2).png", "Jupiter.png"], Directory.GetFiles(Pictures).Select(Path.GetFileName).Order(StringComparer.Ordinal));
        Directory.Delete(Pictures, recursive: true);

        // A file stands where the folder should.
        Ends.Clear();
        File.WriteAllText(Pictures, "");
        Confirm();
        Program.Until(() => IsDialogOpen);
        Assert.Equal([(SharingMode.Gallery, SharingResult.Error)], Ends);
        Program.Press(Key.Return);
        Program.Until(() => IsNoDialogThere);
        File.Delete(Pictures);
    }

    [Fact]
    public void A_letter_to_us_describes_the_computer_or_tells_that_there_is_no_mail_program()
    {
        var letter = FakeMailProgram();
        Dispatcher.Add(Write);
        Program.Until(() => Ends.Count > 0);
        var arguments = File.ReadAllLines(letter);
        Assert.Equal("us@example.org", arguments[^1]);
        Assert.Equal("support.txt", Path.GetFileName(arguments[Array.IndexOf(arguments, "--attach") + 1]));
        Assert.Contains("It stands still.", arguments);
        Assert.Contains(arguments, static line => line.StartsWith("Display Resolution: ", StringComparison.Ordinal) && !line.Contains("0x0"));

        MailProgram.Command = "/bin/false";
        Dispatcher.Add(Write);
        Program.Until(() => IsDialogOpen);
        Assert.Equal([(SharingMode.Email, SharingResult.Success), (SharingMode.Email, SharingResult.Error)], Ends);
        Program.Press(Key.Return);
        Program.Until(() => IsNoDialogThere);
        Assert.Contains("It stands still.", Input.Clipboard);

        static void Write() => Sharing.Instance.SendFeedback("us@example.org", "It stands still.", "");
    }
}
