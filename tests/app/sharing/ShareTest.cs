using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>From the click on "Share" to where the picture goes, in the running program.</summary>
public abstract class ShareTest : IClassFixture<SharingProgram>, IDisposable
{
    protected readonly SharingProgram _program;
    protected readonly List<(SharingMode, SharingResult)> _ends = [];
    protected readonly string _pictures = Folders.PicturesOfUser;

    protected ShareTest(SharingProgram program)
    {
        _program = program;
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
        _program.Back();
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

    protected void OnFinished(SharingMode mode, SharingResult result) => _ends.Add((mode, result));

    protected void Confirm(Func<AlertSharingPicture, Button>? button = null)
    {
        _program.Click(Card._header.shareButton!);
        _program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        _program.Save("preview");
        var dialog = SceneObject.FindAny<AlertSharingPicture>()!;
        _program.Click(button?.Invoke(dialog) ?? dialog.buttonOk!);
    }

    protected List<ShareRow> OpenSheet(Func<AlertSharingPicture, Button>? button = null)
    {
        Confirm(button);
        _program.Until(() => SceneObject.FindAny<AlertShare>() is { IsOpened: true });
        var rows = new List<ShareRow>();
        SceneObject.FindAny<AlertShare>()!.SceneObject.All(rows);
        return rows;
    }

    protected void Press(ShareRow row, string answer)
    {
        _program.Click(row);
        _program.Until(() => row.state.Text.Length > 0);
        Assert.Equal(answer, row.state.Text);
    }

    protected void Done()
    {
        _program.Save("sheet");
        _program.Click(SceneObject.FindAny<AlertShare>()!.buttonOk!);
        _program.Until(() => _ends.Count > 0 && SceneObject.FindAny<AlertShare>() == null);
    }
}
