using System.Text;
using Ostrel.Network;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Gets the drawing of the zones from which an event is seen, and keeps it on the disk.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public static class EventVisibilityMapDownloader
{
    public const string DirectoryName = "EventVisibilityMap";

    /// <param name="saved">The file is there.</param>
    /// <param name="notModified">It was there before, and is still the latest.</param>
    public delegate void DownloadAndSaveCallback(bool saved, bool notModified);

    /// <summary>An event without a drawing never completes.</summary>
    public static void DownloadSvg(CalendarEvent? calendarEvent, DownloadAndSaveCallback? completion)
    {
        if (calendarEvent == null || CombineSvgPath(calendarEvent) is not { } path)
        {
            completion?.Invoke(false, false);
            return;
        }
        var (requested, latest) = ((string?)null, Array.Empty<MediaItem<ImageContent>>());
        ServiceInitializer.Instance<ISkyMediaProvider>()?.RequestMedia(calendarEvent, (_, type, items) =>
        {
            if (type != CalendarEventMediaType.MapOverlay)
                return;
            latest = items;
            Download();
        }, null, type =>
        {
            if (type == CalendarEventMediaType.MapOverlay)
                Download();
        });

        // The stored index and the server mostly name the same address.
        void Download()
        {
            var url = CombineSvgUrl(calendarEvent, latest.FirstOrDefault());
            if (!string.IsNullOrEmpty(url) && url != requested)
            {
                requested = url;
                DownloadFile.LoadWithEtag(url, path, status =>
                    completion?.Invoke(status is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified,
                        status == DownloadFile.DownloadStatus.NotModified));
            }
            else if (url?.Length == 0 && requested == null)
                completion?.Invoke(false, false);
        }
    }

    /// <summary>Null when there is none.</summary>
    public static string? GetCachedSvg(CalendarEvent? calendarEvent) =>
        CheckIsSvgCached(calendarEvent) ? Utils.ReadAllTextSafe(CombineSvgPath(calendarEvent)) : null;

    public static bool CheckIsSvgCached(CalendarEvent? calendarEvent) => File.Exists(CombineSvgPath(calendarEvent));

    public static string CombineSvgDirectoryPath() => Path.Combine(Paths.TemporaryCachePath, DirectoryName);

    /// <summary>Null for an event without an id.</summary>
    public static string? CombineSvgPath(CalendarEvent? calendarEvent) =>
        string.IsNullOrEmpty(calendarEvent?.Id) ? null : Path.Combine(CombineSvgDirectoryPath(), FileName(calendarEvent.Id) + ".svg");

    /// <summary>Null when something of it is missing.</summary>
    public static string? CombineSvgUrl(CalendarEvent? calendarEvent, MediaItem<ImageContent>? mediaItem) =>
        calendarEvent != null && mediaItem?.Content is { SourceUrl: { } source, Thumbnails: [var file, ..] } ? source + file.FileName : null;

    /// <summary>Plain ids as they are. Others come from a server, and must not lead to another folder.</summary>
    private static string FileName(string id)
    {
        const int Longest = 100;
        return id.Length <= Longest && id.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_')
            ? id
            : "." + Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(Encoding.UTF8.GetBytes(id)));
    }
}
