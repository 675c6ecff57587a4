using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>From the click on "Share" to where the picture goes, in the running program.</summary>
public abstract class ShareTest : IClassFixture<SharingProgram>, IDisposable
{
    protected readonly SharingProgram Program;
    protected readonly List<(SharingMode, SharingResult)> Ends = [];
    protected readonly string Pictures = Folders.PicturesOfUser;

    protected ShareTest(SharingProgram program)
    {
        Program = program;
        Sharing.Instance.SharingFinished += OnFinished;
        var settings = ServiceInitializer.Instance<ISharingSettings>()!;
        (settings.AskedSaveToGallery.Value, settings.AgreeSaveToGallery.Value) = (true, false);
        program.Open(new ObjectInfoCardState(program.Planet(5), NavigationSource.Sky) { TabName = "0" });
    }

    protected static ObjectInfoCard Card => Assert.IsType<ObjectInfoCard>(ServiceInitializer.Instance<NavigationManager>()!.TopPanel);
    protected static AlertManager Dialogs => SceneObject.FindAny<AlertManager>()!;
    protected static bool IsNoDialogThere => !Dialogs.IsAnyOpened() && !Dialogs.IsAnyAnimating();

    public void Dispose()
    {
        Sharing.Instance.SharingFinished -= OnFinished;
        SaveDialog.Opener = static _ => Task.FromResult(default(SaveAnswer));
        MailProgram.Command = null;
        Program.Back();
    }

    /// <returns>A file with an argument a line, once a letter was opened.</returns>
    protected static string FakeMailProgram()
    {
        var (program, letter) = (Path.Combine(Folders.Cache, "mail"), Path.Combine(Folders.Cache, "letter"));
        File.WriteAllText(program, $"#!/bin/sh\nprintf '%s\\n' \"$@\" > '{letter}'\n");
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        MailProgram.Command = program;
        return letter;
    }

    protected void OnFinished(SharingMode mode, SharingResult result) => Ends.Add((mode, result));

    protected void Confirm(Func<AlertSharingPicture, Button>? button = null)
    {
        Program.Click(Card.Header.ShareButton!);
        Program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        Program.Save("preview");
        var dialog = SceneObject.FindAny<AlertSharingPicture>()!;
        Program.Click(button?.Invoke(dialog) ?? dialog.OkButton!);
    }

    protected List<ShareRow> OpenSheet(Func<AlertSharingPicture, Button>? button = null)
    {
        Confirm(button);
        Program.Until(() => SceneObject.FindAny<AlertShare>() is { IsOpened: true });
        var rows = new List<ShareRow>();
        SceneObject.FindAny<AlertShare>()!.SceneObject.All(rows);
        return rows;
    }

    protected void Press(ShareRow row, string answer)
    {
        Program.Click(row);
        Program.Until(() => row.State.Text.Length > 0);
        Assert.Equal(answer, row.State.Text);
    }

    protected void Done()
    {
        Program.Save("sheet");
        Program.Click(SceneObject.FindAny<AlertShare>()!.OkButton!);
        Program.Until(() => Ends.Count > 0 && SceneObject.FindAny<AlertShare>() == null);
    }
}
