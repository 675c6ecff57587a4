namespace Ostrel.Sky.SkyCalculator;

/// <summary>The pictures that stand for events in lists.</summary>
public static class CalendarEventImageExtensions
{
    public const string IconPath = "Search/";

    /// <summary>Null when there is no such file.</summary>
    public static Texture? LoadTexture(string assetName, string iconPath, string fileExtension) =>
        Utils.LoadTextureFromStreamingAssets(Path.Combine(Paths.StreamingAssetsPath, iconPath, assetName + fileExtension));

    public static Texture? Icon(string href) => LoadTexture(href, IconPath, "");
}
