/*
 * Serves media items by place from the very list passed to Init, not a copy, so the caller's own
 * changes show here too. Until Init has run the count is 0 and cells stay untouched.
 */
using Ostrel.Service.Media;

namespace Ostrel.Interface.Gallery;

/// <summary>Serves the pictures of a list that belongs to the caller: what is removed here is removed there.</summary>
public sealed class ImagesManager_MediaItem : ImagesManager
{
    private IMediaDataProvider? _mediaDataProvider;
    private List<MediaItem<ImageContent>>? _media;

    public override int ImageCount => _media?.Count ?? 0;

    public void Init(List<MediaItem<ImageContent>>? media)
    {
        _mediaDataProvider ??= ServiceInitializer.Instance<IMediaDataProvider>();
        _media = media;
    }

    /// <summary>
    /// ImageCount is 0 without a list, so the range check also covers null.
    /// </summary>
    public MediaItem<ImageContent>? GetMedia(int index) => index >= 0 && index < ImageCount ? _media![index] : null;

    public override void InitPicture(GridPicture picture, int index)
    {
        if (GetMedia(index) is not { } media || picture is not GridMediaPicture cell || _mediaDataProvider == null)
            return;
        cell.Init(media, _mediaDataProvider);
        // Hides a star that the cell may still show from an earlier picture.
        cell.IsSpecial = false;
    }

    public override void Reset() => _media?.Clear();

    public override void Remove(int index)
    {
        if (GetMedia(index) == null)
            return;
        // Removed before the event, so handlers already see the shorter list.
        _media!.RemoveAt(index);
        base.Remove(index);
    }

    public override string? GetId(int index) => GetMedia(index)?.Id;
    public override int GetIndex(string? id) => _media?.FindIndex(media => media.Id == id) ?? 0;
}
