namespace Ostrel.NoctovaPro;

/// <summary>What the rows of the share sheet do with one picture, text or link, and how it went.</summary>
/// <remarks>The picture is read once, when the sheet opens: whatever becomes of the file, all rows share the same.</remarks>
internal sealed class ShareWays(ShareContent content, Action<string> tell)
{
    private readonly Task<ClipboardPicture?> _picture = content.PicturePath is { } path ? Task.Run(() => Read(path)) : Task.FromResult<ClipboardPicture?>(null);
    private readonly List<Task> _running = [];
    private bool _isAnyDone, _isAnyTried;
    private ShareRow? _copied;

    public async Task CopyPicture(ShareRow row) => ShowCopied(row, await _picture is { } picture && Input.Copy(picture));

    public Task CopyText(ShareRow row)
    {
        Input.Clipboard = content.PicturePath == null ? content.Link ?? content.Text : content.Text;
        ShowCopied(row, true);
        return Task.CompletedTask;
    }

    /// <summary>A desktop that can't ask where gets the picture into the user's folder of pictures.</summary>
    public async Task SaveAs(ShareRow row)
    {
        var title = Path.GetFileNameWithoutExtension(content.PicturePath!);
        var answer = await SaveDialog.Ask(PictureFiles.NewPath(Folders.PicturesOfUser, title));
        if (answer is (HasDialog: true, Path: null))
            return;
        var saving = Save(title, answer.Path);
        _running.Add(saving);
        var (path, reason) = await saving;
        if (path == null)
            tell(Text("SHARE_NOT_SAVED").Replace("%{RT_REASON}", reason, StringComparison.Ordinal));
        else if (!answer.HasDialog)
            tell(SavedAs(path));
        Show(row, path != null, "SHARE_SAVED");
    }

    public async Task Write(ShareRow row)
    {
        var opening = MailProgram.Open(new(null, content.Subject, content.Text, content.PicturePath));
        _running.Add(opening);
        var result = await opening;
        if (result == LetterResult.OpenedWithoutFile)
            tell(Text(await _picture is { } picture && Input.Copy(picture) ? "SHARE_PASTE_PICTURE" : "SHARE_MAIL_WITHOUT_PICTURE"));
        else if (result == LetterResult.Failed)
            tell(Text("SHARE_NO_MAIL_TEXT"));
        Show(row, result != LetterResult.Failed, "SHARE_OPENED");
    }

    /// <summary>Name and folder, for who wasn't asked.</summary>
    public static string SavedAs(string path) => Text("SHARE_SAVED_AS").Replace("%{RT_FOLDER}", Path.GetDirectoryName(path), StringComparison.Ordinal)
        .Replace("%{RT_FILE}", Path.GetFileName(path), StringComparison.Ordinal);

    /// <summary>What came of it all, once nothing is under way any more.</summary>
    public async Task<SharingResult> End()
    {
        await Task.WhenAll(_running);
        return _isAnyDone ? SharingResult.Success : _isAnyTried ? SharingResult.Error : SharingResult.UserCancelled;
    }

    private static ClipboardPicture? Read(string path) => Utils.ReadAllBytesSafe(path) is { } file ? ClipboardPicture.Of(file) : null;

    private static string Text(string key) => Localization.Localize(key, "share");

    private async Task<(string? Path, string? Reason)> Save(string title, string? chosen)
    {
        if (await _picture is not { Png: var png })
            return (null, Text("SHARE_NO_PICTURE"));
        return await Task.Run<(string?, string?)>(() =>
        {
            try
            {
                if (chosen == null)
                    return (PictureFiles.Save(title, png), null);

                // Photos have a dot in their names before the minute: what follows it is no ending.
                var path = chosen.EndsWith(".png", StringComparison.OrdinalIgnoreCase) ? chosen
                    : PictureFiles.NewPath(Path.GetDirectoryName(chosen)!, Path.GetFileName(chosen));
                AtomicFile.Write(path, png);
                return (path, null);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"{title} wasn't saved: {e.Message}");
                return (null, Text(AtomicFile.IsFull(e) ? "SHARE_DISK_FULL" : "SHARE_NOT_WRITABLE"));
            }
        });
    }

    /// <summary>The clipboard holds one thing: what was copied before is gone from it.</summary>
    private void ShowCopied(ShareRow row, bool isDone)
    {
        if (isDone && _copied is { } before && before.IsAlive())
            before.Tell("");
        _copied = isDone ? row : _copied;
        Show(row, isDone, "SHARE_COPIED");
    }

    private void Show(ShareRow row, bool isDone, string done)
    {
        (_isAnyTried, _isAnyDone) = (true, _isAnyDone || isDone);
        if (row.IsAlive())
            row.Tell(Text(isDone ? done : "SHARE_FAILED"));
    }
}
