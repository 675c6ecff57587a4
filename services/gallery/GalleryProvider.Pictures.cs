using System.Text.Json.Nodes;
using Ostrel.Network;

namespace Ostrel.Service.Gallery;

// The pictures' documents and their files.
public sealed partial class GalleryProvider
{
    private readonly Dictionary<string, MediaItem> _media = [];
    private readonly Requests<MediaItem?> _documents = new();
    private readonly Requests<string?> _attachments = new();

    public MediaItem? GetMedia(string mediaId) => _media.GetValueOrDefault(mediaId);

    /// <param name="mediaItem">Counts as the document if it says itself where its files lie.</param>
    /// <param name="mediaDataUpdated">Gets none when the document can't be had.</param>
    /// <param name="errorLoading">Called before that, when the server didn't answer.</param>
    public void RequestMediaData(string mediaId, MediaItem? mediaItem, Action<MediaItem?>? mediaDataUpdated, Action? errorLoading = null)
    {
        if (GetMedia(mediaId) is { } known)
        {
            mediaDataUpdated?.Invoke(known);
            return;
        }
        if (!_documents.Add(mediaId, mediaDataUpdated))
            return;
        if (!string.IsNullOrEmpty(mediaItem?.SourceURL))
            _media[mediaId] = mediaItem;
        else if (ParseMediaJSON(ImagePath(mediaId)) is { } stored)
            _media[mediaId] = stored;
        else
        {
            DownloadFile.LoadWithEtag(NewServerUrl + Uri.EscapeDataString(mediaId), ImagePath(mediaId), status =>
            {
                if (status is DownloadFile.DownloadStatus.LoadingError or DownloadFile.DownloadStatus.NoAnswer)
                    errorLoading?.Invoke();
                if (ParseMediaJSON(ImagePath(mediaId)) is { } item)
                    _media[mediaId] = item;
                _documents.Answer(mediaId, GetMedia(mediaId));
            });
            return;
        }
        _documents.Answer(mediaId, GetMedia(mediaId));
    }

    /// <param name="mediaAttachmentUpdated">Gets the path of the local file, or none when it can't be had.</param>
    public void RequestMediaAttachment(string imageId, string attachmentId, Action<string?> mediaAttachmentUpdated)
    {
        if (ImagePath(imageId, attachmentId) is not { } path)
        {
            mediaAttachmentUpdated(null);
            return;
        }
        TakeOldName(FolderPath($"{imageId}_{attachmentId}"), path);
        if (File.Exists(path))
        {
            mediaAttachmentUpdated(path);
            return;
        }

        // The file is whole at any moment: it takes its place when the last byte has come.
        if (_attachments.Add(path, mediaAttachmentUpdated))
            DownloadFile.Load(ImageUrl(imageId, attachmentId), path, new DownloadFile.Params { ContentType = "image/*" },
                _ => _attachments.Answer(path, File.Exists(path) ? path : null));
    }

    public void RequestMediaAttachment(MediaItem mediaItem, string attachmentId, Action<string?> mediaAttachmentUpdated)
    {
        _media.TryAdd(mediaItem.MediaID, mediaItem);
        RequestMediaAttachment(mediaItem.MediaID, attachmentId, mediaAttachmentUpdated);
    }

    /// <summary>The local file of a picture's document.</summary>
    public static string ImagePath(string imageId) => FolderPath(imageId);

    /// <summary>The local file of a picture in one size; none, reported, when its document isn't known or doesn't name it.</summary>
    public string? ImagePath(string imageId, string attachmentId)
    {
        if (GetMedia(imageId)?.Types.TryGetValue(attachmentId, out var type) == true)
            return FolderPath($"{imageId}_{attachmentId}") + Ending(type);
        CrashReporterHelper.Log($"GalleryProvider.ImagePath: id: {imageId} attachment: {attachmentId}");
        return null;
    }

    public string ImageUrl(string imageId, string attachmentId) => GetMedia(imageId)?.SourceURL is { Length: > 0 } source
        ? $"{source.TrimEnd('/')}/{attachmentId}"
        : $"{CDNUrl}/{Uri.EscapeDataString(imageId)}/{Uri.EscapeDataString(attachmentId)}";

    /// <summary>Files once had no ending.</summary>
    private static void TakeOldName(string old, string path)
    {
        if (old == path || !File.Exists(old))
            return;
        try
        {
            if (File.Exists(path))
                File.Delete(old);
            else
                File.Move(old, path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"RequestMediaAttachment: {old}: {e.Message}");
        }
    }

    /// <summary>What a server calls the kind of a file becomes a part of its name.</summary>
    private static string Ending(string contentType) => contentType.Split('/') switch
    {
        [""] => ".jpeg",
        ["image" or "video", var kind] when kind.Length > 0 && kind.All(char.IsAsciiLetterOrDigit) => "." + kind,
        _ => "",
    };

    /// <summary>A damaged document goes, so that the next one who asks gets a new one.</summary>
    private static MediaItem? ParseMediaJSON(string path)
    {
        if (!File.Exists(path) || Utils.ReadAllTextSafe(path) is not { } text)
            return null;
        try
        {
            return new(JsonHelper.ParseToJsonTree(text) as JsonObject ?? throw new FormatException("It is no document"));
        }
        catch (FormatException e)
        {
            Log.Error("Gallery provider: can't parse folder json " + e.Message);
            Utils.DeleteFileSafe(path);
            return null;
        }
    }
}
