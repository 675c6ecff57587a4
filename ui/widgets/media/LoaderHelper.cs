using System.Numerics;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Media;

/// <summary>Chooses which stored size of a picture serves a place on the screen.</summary>
public static class LoaderHelper
{
    /// <summary>Shapes that differ by less count as one.</summary>
    private const float AspectTolerance = 0.05f;

    /// <returns>The smallest file that fills the size, else the largest; null for an item without files.</returns>
    public static MediaFile? GetClosestMediaFile(MediaItem<ImageContent>? mediaItem, Vector2 preferredSize, bool keepScreenAspect) =>
        keepScreenAspect ? GetClosestMediaFileWithScreenAspect(mediaItem, preferredSize) : Closest(BySize(mediaItem), preferredSize);

    /// <summary>The same among the files that are shaped like the one that fits the screen.</summary>
    public static MediaFile? GetClosestMediaFileWithScreenAspect(MediaItem<ImageContent>? mediaItem, Vector2 preferredSize)
    {
        var files = BySize(mediaItem);
        if (Closest(files, new(Screen.Width, Screen.Height)) is not { } reference)
            return null;
        var alike = files.Where(file => MathF.Abs(Aspect(file) - Aspect(reference)) <= AspectTolerance).ToArray();
        return Closest(alike, preferredSize) ?? files[0];
    }

    private static float Aspect(MediaFile file) => (float)file.Width / file.Height;

    private static MediaFile[] BySize(MediaItem<ImageContent>? item) =>
        [.. (item?.Content?.Thumbnails ?? []).OrderBy(file => (long)file.Width * file.Height)];

    private static MediaFile? Closest(MediaFile[] files, Vector2 size)
    {
        var (width, height) = (Whole(size.X), Whole(size.Y));
        return Array.Find(files, file => file.Width >= width && file.Height >= height) ?? files.LastOrDefault();

        // A control without end has no size yet.
        static int Whole(float length) => float.IsFinite(length) ? (int)length : int.MinValue;
    }
}
