using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Pictures that belong to one article. They were taken in the program, which needs this content to run.</summary>
internal static class NewsPictures
{
    private const string Eclipse = "news/total-eclipse-2027/sky.jpg";

    /// <summary>Totality near Luxor, 3 degrees of the sky.</summary>
    [Step("media-news", Reads = [Eclipse], Writes = [MediaPicture.Folder], Code = ["tools/content/media/MediaPicture.cs"])]
    private static void Make(StepFiles files)
    {
        using var sky = SKBitmap.Decode(files.Read(Eclipse));
        using var picture = new MediaPicture();
        picture.Canvas.DrawBitmap(sky, 0, 0, SKSamplingOptions.Default);
        picture.Write(files, "news-total-eclipse-2027");
    }
}
